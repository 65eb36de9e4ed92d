/*
 * Labels a break in the message list with a given text or a day. The day is worded relative to
 * today, which comes from a hook: today, yesterday, a weekday in the current year, or a date with
 * the year.
 */
import { isSameDay, isSameYear, subDays } from "date-fns"
import { memo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, Text, useStyles, useToday } from "@/ui"
import { useFormattedDate } from "@/ui/hooks"

/**
 * The line belongs to the primary type. With the secondary one, showLine has no effect.
 */
export const SeparatorTypes = { primary: "primary", secondary: "secondary" } as const

/** A separator between messages, at the start of a day or of the unread messages. */
export const RenderedMessageSeparator = memo(
  ({ date, text, type = SeparatorTypes.primary, showLine = true }: SeparatorProps) => {
    const [styles] = useStyles([blocks])
    // Computed even if a text replaces it, since hooks can't be skipped. An empty text counts as
    // none and lets the day through.
    const day = useDay(date)
    const isPrimary = type === SeparatorTypes.primary
    return (
      <View style={isPrimary ? styles.primary : styles.secondary}>
        {isPrimary && showLine && <View style={styles.line} />}
        <Text style={[styles.label, isPrimary ? styles.primaryLabel : styles.secondaryLabel]}>
          {text || day}
        </Text>
      </View>
    )
  },
)

type SeparatorProps = {
  date?: Date | string | number | null
  /** Replaces the date. */
  text?: string
  type?: (typeof SeparatorTypes)[keyof typeof SeparatorTypes]
  showLine?: boolean
}

const DAY = { weekday: "long", month: "long", day: "2-digit" } as const
const DAY_OF_OTHER_YEAR = { year: "numeric", month: "long", day: "2-digit" } as const

const useDay = (date: SeparatorProps["date"]): string | undefined => {
  const today = useToday()
  // A missing date counts as today here, so the hooks below run in any case. The result is dropped
  // afterwards.
  const isThisYear = isSameYear(date ?? today, today)
  const formatted = useFormattedDate(date, isThisYear ? DAY : DAY_OF_OTHER_YEAR)
  if (!date) return undefined
  // These checks come after the year was compared, so on January 1 the day before still reads as
  // yesterday, although it was formatted with its year.
  if (isSameDay(date, today)) return common.today()
  return isSameDay(date, subDays(today, 1)) ? common.yesterday() : formatted
}

/**
 * The line runs behind the label across the full width. The white background and padding of the
 * label make the gap in it.
 */
const blocks = {
  primary: { alignItems: "center", justifyContent: "center", paddingVertical: 8 },
  line: {
    position: "absolute",
    right: 0,
    left: 0,
    top: "50%",
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralLighterColor",
  },
  secondary: {
    alignItems: "center",
    marginVertical: 8,
    marginHorizontal: 16,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: "$neutralLightestColor",
  },
  label: { fontSize: "$smallUpFontSize", textAlign: "center", textTransform: "uppercase" },
  primaryLabel: {
    paddingHorizontal: 20,
    color: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
  secondaryLabel: { color: "$neutralColor" },
} satisfies StyleBlocks
