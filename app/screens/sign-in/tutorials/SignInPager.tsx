/*
 * Shows the pages of a tutorial side by side, with a single button below them for going on. The
 * pager holds the position and reports it through onChange, and the button's label and action as
 * well as the animations follow from that index. A drawing gets its animation when its page is
 * reached and keeps it afterwards, so going back doesn't take it away. On the last page the button
 * calls onClose, and the caller decides where that leads.
 */
import { type ComponentType, useRef, useState } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import type { Frame } from "@/platform/animations"
import {
  AnimatedView,
  Button,
  Pager,
  type PagerHandle,
  type StyleBlocks,
  Text,
  TranslatedText,
  type TranslatedTextProps,
  useStyles,
} from "@/ui"
import { useColumnWidth } from "@/ui/hooks"
import { texts } from "./texts"

/** A full-screen tutorial with several pages. The button on the last page leads to the sign-in. */
export const SignInPager = ({ data, onClose }: SignInPagerProps) => {
  const [styles] = useStyles([blocks])
  const width = useColumnWidth()
  // Mirrors the position of the pager, and is set by its reports only, so it stays right even if
  // the page is changed without the button.
  const [currentIndex, setCurrentIndex] = useState(0)
  // With three pages this is true at index 2, where both the label and the action of the button
  // change.
  const isLastPage = currentIndex === data.length - 1
  const pager = useRef<PagerHandle>(null)
  // Asks the pager to move instead of setting the index here, so that the two can't disagree.
  const showNext = () => (isLastPage ? onClose() : pager.current?.showNext())
  return (
    <>
      <View style={styles.pages}>
        <Pager
          isTutorial
          ref={pager}
          width={width}
          onChange={setCurrentIndex}
          dotsStyle={blocks.dots}
        >
          {data.map(({ Svg, titleIdMessage }, index) => (
            <View key={titleIdMessage} style={styles.page}>
              <AnimatedView animation={index <= currentIndex ? pulse : undefined} duration={1200}>
                <Svg />
              </AnimatedView>
              <Text h1 style={styles.title}>
                <TranslatedText
                  id={titleIdMessage}
                  components={{ 0: <Text style={styles.marked} /> }}
                />
              </Text>
            </View>
          ))}
        </Pager>
      </View>
      <View style={styles.footer}>
        <Button
          color="primary"
          title={isLastPage ? texts.buttonPhoneText() : common.next()}
          onPress={showNext}
          buttonStyle={blocks.button}
          titleStyle={blocks.buttonTitle}
        />
      </View>
    </>
  )
}

export type TutorialProps = { onClose: () => void }

export type SignInPagerProps = TutorialProps & {
  /** At least two pages. */
  data: readonly TutorialPage[]
}

/**
 * The id of the title is also the React key of the page, so it must be unique within a tutorial.
 */
export type TutorialPage = {
  Svg: ComponentType
  /** The id of the title. Its text highlights the most important words. */
  titleIdMessage: TranslatedTextProps["id"]
}

/**
 * Begins and ends at the normal size to avoid a jump. With the duration of 1200 ms, the drawing is
 * largest, at 1.1, after 600 ms.
 */
const pulse: readonly Frame[] = [
  { at: 0, scale: 1 },
  { at: 0.5, scale: 1.1 },
  { at: 1, scale: 1 },
]

const blocks = {
  pages: { flex: 1 },
  page: { flex: 1, alignItems: "center", justifyContent: "center", gap: 24, padding: 24 },
  title: {
    color: "$darkColor",
    fontSize: "$largeFontSize",
    // The letter spacing of headings is meant for larger text.
    letterSpacing: 0,
    fontWeight: "800",
    textAlign: "center",
  },
  marked: { color: "$primaryColor" },
  dots: { position: "absolute", right: 0, bottom: 64, left: 0 },
  // Places the button at the same position as on the greeting screen.
  footer: { alignSelf: "center", width: "100%", maxWidth: 480, padding: 24, paddingTop: 8 },
  button: { minHeight: 50, paddingHorizontal: 4 },
  buttonTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
