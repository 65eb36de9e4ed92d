/*
 * Shows a month calendar that folds out above the agenda, and a handle that opens and closes it.
 * The selected day comes from outside: scrolling the agenda changes it, and the title of the
 * handle follows. A picked day goes the other way, through onPick to the agenda, which scrolls
 * there. The dots are looked up by the text that toDay makes of a date, so both sides have to use
 * that function for their keys.
 */
import { parseISO } from "date-fns"
import { useRef, useState } from "react"
import { View } from "react-native"
import { i18n, lightenDarkenColor, MIN_DATE_APPOINTMENT } from "@/foundation"
import { Collapse, MonthCalendar, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { type Agenda, type Dot, toDay } from "./buildAgenda"
import { texts } from "./texts"

/** The month above the agenda, with dots below the days that have appointments. */
export const MonthView = ({ selectedDay, lastDay, dots, onPick }: MonthViewProps) => {
  const [styles, themeValue] = useStyles([blocks])
  const [isOpen, setOpen] = useState(false)
  /** A new calendar for each opening, so that it shows the month that the agenda has reached. */
  const [openings, setOpenings] = useState(0)
  const handle = useRef<View>(null)
  // Only opening counts. The first press makes it 1, which mounts the calendar for the first time.
  // Closing leaves it at 1, so that the calendar is still there while it folds up. The next
  // opening makes it 2, and the new key replaces the calendar with one that starts at the selected
  // day.
  const toggle = () => {
    setOpen(!isOpen)
    if (!isOpen) setOpenings(openings + 1)
  }
  // Past days have no entry in DOT_COLORS, so they must be handled before the lookup. On the
  // selected day, the grey is changed by 20 and the other dots turn white, to stand out from its
  // background.
  const colorOf = (dot: Dot, isSelected: boolean) => {
    const grey = String(themeValue("$neutralLighterColor"))
    if (dot === "past") return isSelected ? lightenDarkenColor(grey, 20) : grey
    return isSelected ? "#fff" : String(themeValue(DOT_COLORS[dot]))
  }
  return (
    <View style={styles.month}>
      <Collapse isOpen={isOpen}>
        {openings > 0 && (
          <MonthCalendar
            key={openings}
            from={selectedDay}
            maxDate={lastDay}
            minDate={FIRST_DAY}
            onPick={(day) => {
              setOpen(false)
              // The focus was on a day of the calendar that is now closing. The handle stays
              // visible, so keyboard users can go on from there.
              handle.current?.focus()
              onPick(day)
            }}
            nameMark={(day) => (dots.has(toDay(day)) ? texts.appointment() : undefined)}
            renderMark={(day, isSelected) => (
              <View style={styles.dots}>
                {dots.get(toDay(day))?.map((dot, position) => (
                  <View
                    // biome-ignore lint/suspicious/noArrayIndexKey: a dot is nothing but its position
                    key={position}
                    style={[styles.dot, { backgroundColor: colorOf(dot, isSelected) }]}
                  />
                ))}
              </View>
            )}
          />
        )}
      </Collapse>
      <TouchableOpacity
        ref={handle}
        accessibilityLabel={i18n.date(selectedDay, MONTH)}
        aria-expanded={isOpen}
        onPress={toggle}
        style={styles.handle}
        testID="month_handle"
      >
        {!isOpen && <Text style={styles.title}>{i18n.date(selectedDay, MONTH)}</Text>}
        <View style={styles.grip} />
      </TouchableOpacity>
    </View>
  )
}

type MonthViewProps = Pick<Agenda, "dots"> & {
  selectedDay: Date
  lastDay: Date
  onPick: (day: Date) => void
}

const FIRST_DAY = parseISO(MIN_DATE_APPOINTMENT)
const MONTH = { month: "short", year: "numeric" } as const
const DOT_COLORS = { future: "$vividBlueColor", more: "$primaryColor" } as const

/**
 * The dots are positioned absolutely, so a day with dots is no taller than one without. While the
 * month is open, the handle has no title: its grip of 4 and the padding of 8 on both sides make
 * only 20, and minHeight keeps it at 32.
 */
const blocks = {
  month: { borderBottomWidth: 0.5, borderBottomColor: "$neutralLighterColor" },
  dots: { position: "absolute", bottom: 3, flexDirection: "row", gap: 2 },
  dot: { width: 4, height: 4, borderRadius: 2 },
  handle: { alignItems: "center", justifyContent: "center", gap: 6, minHeight: 32, padding: 8 },
  title: { color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  grip: { width: 36, height: 4, borderRadius: 2, backgroundColor: "$neutralLighterColor" },
} satisfies StyleBlocks
