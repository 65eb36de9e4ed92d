/*
 * Lays out a tutorial as swipeable pages above a row of buttons. The Pager keeps the current page
 * and reports changes through onChange, from which isLast is derived, and isLast decides which
 * buttons are shown. Next goes the other way and asks the Pager to move through its ref. Skip and
 * the check mark on the last page both end in onClose, so the caller can't tell them apart.
 */
import { useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { common } from "@/foundation"
import {
  Button,
  fontSizeInBar,
  Icon,
  Image,
  Pager,
  type PagerHandle,
  type StyleBlocks,
  Text,
  useStyles,
} from "@/ui"
import { useColumnWidth } from "@/ui/hooks"

/** A full-screen tutorial with several pages. */
export const OnboardingPager = ({ data, onClose }: OnboardingPagerProps) => {
  const [styles] = useStyles([blocks])
  const width = useColumnWidth()
  // Starts as false and changes only when the Pager reports a page, which is why a tutorial needs
  // two pages or more. With four pages, index 3 sets it, and going back to index 2 clears it
  // again.
  const [isLast, setLast] = useState(false)
  const pager = useRef<PagerHandle>(null)
  return (
    <View style={styles.tutorial}>
      <Pager
        isTutorial
        ref={pager}
        width={width}
        onChange={(index) => setLast(index === data.length - 1)}
        dotsStyle={blocks.dots}
      >
        {data.map(({ image, title, description }) => (
          <View key={title} style={styles.page}>
            <Image
              source={image}
              resizeMode="contain"
              style={{ width: "100%", height: "100%" }}
              containerStyle={blocks.image}
            />
            <Text accessibilityRole="header" style={styles.title}>
              {title}
            </Text>
            <ScrollView style={styles.scroll}>
              <Text style={styles.description}>{description}</Text>
            </ScrollView>
          </View>
        ))}
      </Pager>
      <View style={[styles.buttons, isLast && styles.lastButtons]}>
        {isLast ? (
          <Icon
            name="check-circle-filled"
            size={34}
            noScale
            color="$primaryColor"
            accessibilityLabel={common.ok()}
            onPress={onClose}
          />
        ) : (
          <>
            <Button
              type="clear"
              title={common.skip()}
              onPress={onClose}
              titleStyle={[blocks.buttonTitle, blocks.skipTitle]}
            />
            <Button
              type="clear"
              color="primary"
              title={common.next()}
              onPress={() => pager.current?.showNext()}
              titleStyle={blocks.buttonTitle}
            />
          </>
        )}
      </View>
    </View>
  )
}

export type TutorialProps = { onClose: () => void }

export type OnboardingPagerProps = TutorialProps & {
  /** At least two pages. */
  data: readonly TutorialPage[]
}

export type TutorialPage = {
  /**
   * Also the key of the page in the list, so it must be unique within a tutorial.
   */
  title: string
  description: string
  /** The address of a square picture. */
  image: string
}

/**
 * Most blocks are resolved by useStyles, but dots, image and the button titles are handed to
 * components as they are. In scroll, flexGrow 0 stops the ScrollView from taking up the free
 * height, which it does by default, so that picture and texts stay centered as a group. The
 * minHeight of buttons keeps the row at 48 or more when the icon of size 34 replaces the two
 * buttons, and lastButtons then moves that icon to the end of the row.
 */
const blocks = {
  tutorial: { flex: 1, paddingTop: 12, paddingBottom: 20 },
  page: { flex: 1, alignItems: "center", justifyContent: "center" },
  // As wide as the page if there is enough room for the texts. Otherwise, it shrinks before they do.
  image: { flexShrink: 1000, width: "100%", minHeight: 100, maxHeight: "60%", aspectRatio: 1 },
  title: {
    marginTop: 8,
    marginHorizontal: 24,
    color: "$darkColor",
    fontSize: "$largeFontSize",
    fontWeight: "800",
    lineHeight: 26,
    textAlign: "center",
  },
  scroll: { flexGrow: 0, marginTop: 8, paddingHorizontal: 24 },
  description: {
    color: "$secondaryColor",
    fontSize: "$middleFontSize",
    lineHeight: 22,
    textAlign: "center",
  },
  dots: { paddingVertical: 12 },
  buttons: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: 48,
    marginHorizontal: 22,
  },
  // Limits the growth with the text size, so that both buttons fit in the line.
  buttonTitle: { fontSize: fontSizeInBar(16, 5), fontWeight: "600", textTransform: "uppercase" },
  lastButtons: { justifyContent: "flex-end" },
  skipTitle: { color: "$secondaryColor" },
} satisfies StyleBlocks
