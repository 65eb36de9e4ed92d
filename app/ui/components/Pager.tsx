import {
  Children,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from "react"
import { ScrollView, View } from "react-native"
import { isMotionReduced } from "@/platform/animations"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** Pages that the user swipes through, with dots below. Each child is a page. */
export const Pager = ({
  width,
  firstIndex = 0,
  isTutorial = false,
  onChange,
  dotsStyle,
  shownDotStyle,
  ref,
  children,
}: PagerProps) => {
  const [styles] = useStyles([blocks, { dotsStyle, shownDotStyle }])
  const [shown, setShown] = useState(firstIndex)
  const scroll = useRef<ScrollView>(null)
  const count = Children.count(children)
  // biome-ignore lint/correctness/useExhaustiveDependencies: set the position only on mount
  useLayoutEffect(() => {
    if (firstIndex) scroll.current?.scrollTo({ x: firstIndex * width, animated: false })
  }, [])
  useImperativeHandle(ref, () => {
    const scrollToIndex = (index: number) =>
      scroll.current?.scrollTo({ x: index * width, animated: !isMotionReduced() })
    return { scrollToIndex, showNext: () => scrollToIndex((shown + 1) % count) }
  }, [shown, width, count])
  return (
    <>
      <ScrollView
        ref={scroll}
        // The focus stays on the button that shows the next page.
        aria-live={isTutorial ? "polite" : undefined}
        horizontal
        pagingEnabled
        // For the arrow keys.
        tabIndex={0}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          const index = Math.round(nativeEvent.contentOffset.x / width)
          if (index === shown) return
          setShown(index)
          onChange?.(index)
        }}
      >
        {Children.map(children, (page, index) => (
          // Screen readers would read all pages at once.
          <View inert={index !== shown} style={{ width }}>
            {page}
          </View>
        ))}
      </ScrollView>
      <View style={styles.dotsStyle}>
        {Children.map(children, (_, index) => (
          <View style={[styles.dot, index === shown && styles.shownDotStyle]} />
        ))}
      </View>
    </>
  )
}

export type PagerHandle = {
  scrollToIndex: (index: number) => void
  /** Shows the next page, or the first one after the last. */
  showNext: () => void
}

export type PagerProps = {
  /** The width of a page. */
  width: number
  /** The initial page. */
  firstIndex?: number
  /** Screen readers read each page when it appears. */
  isTutorial?: boolean
  /** Called whenever another page becomes visible, after a swipe or `scrollToIndex`. */
  onChange?: (index: number) => void
  dotsStyle?: StyleOverride
  /** Added to the style of the other dots. */
  shownDotStyle?: StyleOverride
  ref?: Ref<PagerHandle>
  children: ReactNode
}

const blocks = {
  dotsStyle: { flexDirection: "row", justifyContent: "center", gap: 3 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: "$neutralLighterColor" },
  shownDotStyle: { backgroundColor: "$darkColor" },
} satisfies StyleBlocks
