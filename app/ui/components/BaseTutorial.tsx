import { useRef, useState } from "react"
import { Dimensions, ScrollView, View } from "react-native"
import { COLUMN_WIDTH, common, SCALE } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Button } from "./Button"
import { fontSizeInBar } from "./Header"
import { Image } from "./Image"
import { Overlay } from "./Overlay"
import { Pager, type PagerHandle } from "./Pager"
import { Text } from "./Text"

/** A dialog that explains something in several pages. */
export const BaseTutorial = ({ data, onClose }: BaseTutorialProps) => {
  const [styles] = useStyles([blocks])
  const [isLast, setLast] = useState(false)
  const pager = useRef<PagerHandle>(null)
  const showNext = () => (isLast ? onClose() : pager.current?.showNext())
  return (
    <Overlay isVisible centered onClose={onClose} accessibilityLabel={data[0]?.title}>
      <View style={styles.card}>
        <Pager
          isTutorial
          ref={pager}
          width={WIDTH}
          onChange={(index) => setLast(index === data.length - 1)}
          dotsStyle={blocks.dots}
        >
          {data.map(({ image, title, description }) => (
            <View key={title} style={styles.page}>
              <Image source={image} resizeMode="contain" style={styles.image} />
              <Text style={styles.title}>{title}</Text>
              <ScrollView style={styles.scroll}>
                <Text style={styles.description}>{description}</Text>
              </ScrollView>
            </View>
          ))}
        </Pager>
        <View style={styles.buttons}>
          <Button
            type="clear"
            title={common.cancel()}
            onPress={onClose}
            titleStyle={blocks.buttonTitle}
          />
          <Button
            type="clear"
            color="primary"
            title={isLast ? common.ok() : common.next()}
            onPress={showNext}
            titleStyle={blocks.buttonTitle}
          />
        </View>
      </View>
    </Overlay>
  )
}

export type BaseTutorialProps = {
  /** At least two pages. */
  data: readonly TutorialPage[]
  onClose: () => void
}

export type TutorialPage = {
  /** The address of the picture. */
  image: string
  title: string
  description: string
}

const screen = Dimensions.get("window")
const WIDTH = 0.8 * Math.min(COLUMN_WIDTH, Math.round(screen.width))
const HEIGHT = Math.min(280 + 240 * SCALE, screen.height - 32)

const blocks = {
  card: {
    width: WIDTH,
    height: HEIGHT,
    borderRadius: 6,
    backgroundColor: "$neutralLightestColor",
    boxShadow: "0 2px 8px rgba(0, 0, 0, .3)",
    overflow: "hidden",
  },
  page: { flex: 1, paddingBottom: 60 },
  // Large texts need the space more than the picture does.
  image: { width: WIDTH, height: 268 / Math.max(1, SCALE) },
  title: {
    marginTop: 16,
    marginHorizontal: 16,
    // Limits the growth with the text size, so that a long word fits in the line.
    fontSize: fontSizeInBar(18, 7),
    fontWeight: "800",
    lineHeight: 22,
    textAlign: "center",
    hyphens: "auto",
  },
  scroll: { marginTop: 10, paddingHorizontal: 16 },
  description: {
    color: "$secondaryColor",
    fontSize: "$middleFontSize",
    lineHeight: 22,
    textAlign: "center",
  },
  dots: { position: "absolute", right: 0, bottom: 15, left: 0 },
  // Places the titles 10 points above the card's edge, level with the dots.
  buttons: {
    position: "absolute",
    right: 10,
    bottom: -1,
    left: 10,
    flexDirection: "row",
    justifyContent: "space-between",
  },
  // At most 22 points after scaling, so that both buttons fit beside the dots.
  buttonTitle: { fontSize: Math.min(16, 22 / SCALE), lineHeight: 20 / SCALE },
} satisfies StyleBlocks
