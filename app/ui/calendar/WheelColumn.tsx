/*
 * Shows a column of numbers that snaps to rows and keeps its scroll position and the caller's
 * value in step, in both directions. Scrolling is turned into a number and passed to onChange;
 * pressing a number or an arrow key calls onChange too, and the value that comes back then moves
 * the wheel. The ref with the last number reached tells the two directions apart, so a value that
 * came from scrolling doesn't scroll the wheel again.
 */
import { useLayoutEffect, useRef } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/** A wheel of numbers. The one in the middle is the value. */
export const WheelColumn = ({
  accessibilityLabel,
  first = 0,
  count,
  value,
  nameOf,
  onChange,
}: WheelColumnProps) => {
  const [styles] = useStyles([blocks])
  const column = useRef<View>(null)
  /** The value to which the user has turned the wheel. */
  const reached = useRef<number>(undefined)

  useLayoutEffect(() => {
    // Following the user's own scrolling would stop it.
    if (value === reached.current) return
    reached.current = value
    // Without an animation, which would report all numbers on the way.
    scrolled(column.current).scrollTo({ top: (value - first) * ROW_HEIGHT, behavior: "instant" })
  }, [value, first])

  // Numbers outside the wheel are dropped, not wrapped: with first 22 and count 24 it takes 22 to
  // 45, so ArrowUp at 22 does nothing.
  const choose = (next: number) => {
    if (next >= first && next < first + count) onChange(next)
  }
  const follow = () => {
    // The nearest row counts: with rows of 44 and first 22, a scrollTop of 100 gives 2.27, so row
    // 2 and the number 24.
    const next = first + Math.round(scrolled(column.current).scrollTop / ROW_HEIGHT)
    if (next === reached.current) return
    // Must be set before the new value comes back, or the layout effect would scroll against the
    // user's finger.
    reached.current = next
    choose(next)
  }
  return (
    <View
      ref={column}
      role="spinbutton"
      aria-label={accessibilityLabel}
      aria-valuenow={value}
      aria-valuetext={nameOf(value)}
      tabIndex={0}
      {...{
        onScroll: follow,
        onKeyDown: (event: KeyboardEvent) => {
          const step = STEPS[event.key]
          if (!step) return
          // Otherwise the browser would scroll the column by itself as well.
          event.preventDefault()
          choose(value + step)
        },
      }}
      style={styles.column}
    >
      {Array.from({ length: count }, (_, row) => first + row).map((number) => (
        <Text
          key={number}
          aria-hidden
          onPress={() => choose(number)}
          style={[styles.row, number === value && styles.chosen]}
        >
          {nameOf(number)}
        </Text>
      ))}
    </View>
  )
}

type WheelColumnProps = {
  accessibilityLabel: string
  first?: number
  count: number
  value: number
  nameOf: (value: number) => string
  onChange: (value: number) => void
}

/**
 * In a browser the ref holds a DOM element, whatever its type says. Null isn't checked, so use it
 * only while the column is mounted.
 */
const scrolled = (column: View | null) => column as unknown as HTMLElement

const STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 }

export const ROW_HEIGHT = 44 * SCALE
/** How many rows are visible above the middle one, and below it. */
const ROWS_BESIDE = 2

/**
 * The padding of two rows lets the first and the last number reach the middle, and makes a
 * scrollTop of 0 mean the first number.
 */
const blocks = {
  column: {
    width: 64 * SCALE,
    height: ROW_HEIGHT * (2 * ROWS_BESIDE + 1),
    paddingVertical: ROW_HEIGHT * ROWS_BESIDE,
    overflow: "scroll",
    scrollSnapType: "y mandatory",
    scrollbarWidth: "none",
  },
  row: {
    height: ROW_HEIGHT,
    lineHeight: 44,
    color: "$neutralColor",
    fontSize: "$largeFontSize",
    textAlign: "center",
    scrollSnapAlign: "center",
  },
  chosen: { color: "#000000", fontWeight: "bold" },
} satisfies StyleBlocks
