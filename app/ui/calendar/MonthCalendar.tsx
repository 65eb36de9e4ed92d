import {
  addDays,
  addMonths,
  endOfWeek,
  isSameDay,
  isSameMonth,
  max,
  min,
  startOfDay,
  startOfMonth,
  startOfWeek,
} from "date-fns"
import { type ReactNode, useEffect, useRef, useState } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { i18n, lightenDarkenColor, SCALE } from "@/foundation"
import { Text, TouchableOpacity } from "../components"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { texts } from "./texts"

/**
 * A month to pick a day from. The user changes the month by swiping, with the arrow buttons and with
 * the keyboard. All dates are local, and their time of day is ignored.
 */
export const MonthCalendar = ({
  current,
  from,
  till,
  minDate = LONG_AGO,
  maxDate = FAR_AWAY,
  onPick,
  renderMark,
  nameMark,
}: MonthCalendarProps) => {
  const [styles, themeValue] = useStyles([blocks])
  const [first, last] = [startOfDay(minDate), startOfDay(maxDate)]
  const limit = (day: Date) => max([first, min([startOfDay(day), last])])
  /** The only day in the tab order. The calendar shows its month. */
  const [reached, setReached] = useState(() => limit(current ?? from ?? new Date()))
  const grid = useRef<View>(null)
  const isByKey = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the focus follows the reached day
  useEffect(() => {
    const element = grid.current as unknown as HTMLElement | null
    if (isByKey.current) element?.querySelector<HTMLElement>('[tabindex="0"]')?.focus()
    isByKey.current = false
  }, [reached])

  const move = (day: Date) => setReached(limit(day))
  const touch = useRef<{ pageX: number; pageY: number }>(undefined)
  const endSwipe = ({ nativeEvent }: GestureResponderEvent) => {
    if (!touch.current) return
    const { pageX, pageY } = nativeEvent.changedTouches[0]!
    const [dx, dy] = [pageX - touch.current.pageX, pageY - touch.current.pageY]
    touch.current = undefined
    if (Math.abs(dx) > MIN_SWIPE && Math.abs(dx) > Math.abs(dy))
      move(addMonths(reached, dx < 0 ? 1 : -1))
  }

  const weeks = weeksOf(reached)
  const end = from && till && startOfDay(till) > startOfDay(from) ? till : undefined
  const between = lightenDarkenColor(String(themeValue("$primaryColor")), 60)

  const arrow = (label: string, months: number) => {
    const target = startOfMonth(addMonths(reached, months))
    const disabled = target < startOfMonth(first) || target > last
    return (
      <TouchableOpacity
        accessibilityLabel={label}
        disabled={disabled}
        onPress={() => move(addMonths(reached, months))}
        style={[styles.arrow, months > 0 && styles.turned, disabled && styles.outside]}
      >
        <Icon name="arrow-back-bold" size={16} color="$primaryColor" />
      </TouchableOpacity>
    )
  }
  const renderDay = (day: Date) => {
    if (!isSameMonth(day, reached)) return null
    const isEdge = Boolean((from && isSameDay(day, from)) || (end && isSameDay(day, end)))
    const isBetween = Boolean(from && end && day > from && day < end) && !isEdge
    const isOutside = day < first || day > last
    return (
      <>
        {end && (isEdge || isBetween) && (
          <View
            style={[
              styles.band,
              { backgroundColor: between },
              isEdge && (isSameDay(day, end) ? styles.bandEnd : styles.bandStart),
            ]}
          />
        )}
        <TouchableOpacity
          accessibilityLabel={[i18n.date(day, FULL_DATE), nameMark?.(day)]
            .filter(Boolean)
            .join(", ")}
          aria-pressed={isEdge}
          disabled={isOutside}
          tabIndex={isSameDay(day, reached) ? 0 : -1}
          onPress={() => onPick(day)}
          style={styles.target}
        >
          <View style={[styles.day, isEdge && styles.edge]}>
            <Text
              style={[
                styles.number,
                isOutside && styles.outside,
                (isEdge || isBetween) && styles.marked,
              ]}
            >
              {day.getDate()}
            </Text>
            {renderMark?.(day, isEdge)}
          </View>
        </TouchableOpacity>
      </>
    )
  }
  return (
    <View
      testID="month_calendar"
      onTouchStart={({ nativeEvent: { touches } }) => {
        touch.current = touches.length === 1 ? touches[0] : undefined
      }}
      onTouchEnd={endSwipe}
      style={styles.calendar}
    >
      <View style={styles.head}>
        {arrow(texts.previousMonth(), -1)}
        <Text role="heading" aria-live="polite" style={styles.month}>
          {i18n.date(reached, MONTH)}
        </Text>
        {arrow(texts.nextMonth(), 1)}
      </View>
      <View
        ref={grid}
        role="grid"
        {...{
          onKeyDown: (event: KeyboardEvent) => {
            const day = KEYS[event.key]?.(reached)
            if (!day) return
            event.preventDefault()
            isByKey.current = true
            move(day)
          },
        }}
      >
        <View role="row" style={styles.week}>
          {weeks[0]!.map((day) => (
            <View key={day.getDay()} role="columnheader" style={styles.cell}>
              <Text numberOfLines={1} style={styles.weekday}>
                {i18n.date(day, WEEKDAY)}
              </Text>
            </View>
          ))}
        </View>
        {weeks.map((week) => (
          <View key={week[0]!.getTime()} role="row" style={styles.week}>
            {week.map((day) => (
              <View key={day.getTime()} {...CELL} style={styles.cell}>
                {renderDay(day)}
              </View>
            ))}
          </View>
        ))}
      </View>
    </View>
  )
}

export type MonthCalendarProps = {
  /** A day of the month to show first. By default the marked day, or today. */
  current?: Date
  /** The marked day, or the first day of the marked period. */
  from?: Date
  /** The last day of the marked period. */
  till?: Date
  /** Days before `minDate` and after `maxDate` can't be picked. */
  minDate?: Date
  maxDate?: Date
  /** Called with the start of the picked day. */
  onPick: (day: Date) => void
  /** Adds a mark to a day of the shown month, below its number. */
  renderMark?: (day: Date, isSelected: boolean) => ReactNode
  /** What the mark of a day means, for screen readers. */
  nameMark?: (day: Date) => string | undefined
}

/** react-native-web supports this role, but the types don't include it. */
const CELL: object = { role: "gridcell" }

const LONG_AGO = new Date(1900, 0, 1)
const FAR_AWAY = new Date(2199, 11, 31)
const FULL_DATE = { dateStyle: "full" } as const
const MONTH = { month: "short", year: "numeric" } as const
const WEEKDAY = { weekday: "short" } as const
const MONDAY = { weekStartsOn: 1 } as const
/** In pixels. */
const MIN_SWIPE = 40

const KEYS: Record<string, (day: Date) => Date> = {
  ArrowLeft: (day) => addDays(day, -1),
  ArrowRight: (day) => addDays(day, 1),
  ArrowUp: (day) => addDays(day, -7),
  ArrowDown: (day) => addDays(day, 7),
  PageUp: (day) => addMonths(day, -1),
  PageDown: (day) => addMonths(day, 1),
  Home: (day) => startOfWeek(day, MONDAY),
  End: (day) => endOfWeek(day, MONDAY),
}

/** Always six weeks, so that the height doesn't change with the month. */
const weeksOf = (day: Date): Date[][] => {
  const start = startOfWeek(startOfMonth(day), MONDAY)
  return Array.from({ length: 6 }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => addDays(start, week * 7 + weekday)),
  )
}

/** The diameter of a marked day. Its touch area is as large as its place in the grid. */
const DAY = 16 + 16 * SCALE

const blocks = {
  calendar: { touchAction: "pan-y", userSelect: "none" },
  head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  arrow: { padding: 12 },
  turned: { transform: [{ rotate: "180deg" }] },
  month: { flexShrink: 1, color: "$darkColor", fontWeight: "bold", textAlign: "center" },
  week: { flexDirection: "row" },
  cell: { flex: 1, minWidth: 0, minHeight: DAY + 8, justifyContent: "center" },
  // A seventh of the calendar's width has to be enough, also with a large text size.
  weekday: {
    color: "$neutralColor",
    fontSize: `min(${12 * SCALE}px, 3.4vw)`,
    textAlign: "center",
    textTransform: "uppercase",
  },
  target: { flexGrow: 1, alignItems: "center", justifyContent: "center" },
  day: {
    alignItems: "center",
    justifyContent: "center",
    width: "100%",
    maxWidth: DAY,
    height: DAY,
    borderRadius: DAY,
  },
  number: { color: "$darkColor", fontSize: `min(${16 * SCALE}px, 6vw)` },
  outside: { opacity: 0.3 },
  edge: { backgroundColor: "$primaryColor" },
  marked: { color: "#fff" },
  band: { position: "absolute", top: 4, right: 0, bottom: 4, left: 0 },
  bandStart: { left: "50%" },
  bandEnd: { right: "50%" },
} satisfies StyleBlocks
