/*
 * Shows a day as text in a form field and opens a calendar in an overlay when the field is
 * pressed. The component only remembers whether the overlay is open. The day itself belongs to the
 * parent, which has to pass the picked one back as `day` for the text to change.
 */
import { useState } from "react"
import { View } from "react-native"
import { formatDay, i18n } from "@/foundation"
import { InputWithLabel, type InputWithLabelProps, Overlay } from "../components"
import { type StyleBlocks, useStyles } from "../theme"
import { MonthCalendar, type MonthCalendarProps } from "./MonthCalendar"

/** A form field for a day, which the user picks from a calendar. */
export const DayField = ({
  title,
  day,
  onChange,
  withWeekday = false,
  errorMessage,
  disabled,
  ...rest
}: DayFieldProps) => {
  const [styles] = useStyles([blocks])
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <InputWithLabel
        title={title}
        value={
          day && `${withWeekday ? `${i18n.date(day, { weekday: "short" })} ` : ""}${formatDay(day)}`
        }
        errorMessage={errorMessage}
        disabled={disabled}
        onPress={() => setOpen(true)}
      />
      <Overlay
        centered
        isVisible={isOpen}
        onClose={() => setOpen(false)}
        accessibilityLabel={title}
      >
        <View style={styles.calendar}>
          <MonthCalendar
            current={day}
            from={day}
            {...rest}
            onPick={(picked) => {
              // Only a pick reports a day. Closing the overlay in another way leaves the value as
              // it is.
              setOpen(false)
              onChange(picked)
            }}
          />
        </View>
      </Overlay>
    </>
  )
}

/**
 * A given `from` replaces `day` as the marked day, because these props are spread after the
 * default.
 */
export type DayFieldProps = Pick<InputWithLabelProps, "errorMessage" | "disabled"> &
  Pick<MonthCalendarProps, "from" | "till" | "minDate" | "maxDate"> & {
    title: string
    /**
     * Without it the field has no text, and the calendar opens at `from` or today, moved into the
     * allowed range.
     */
    day?: Date
    withWeekday?: boolean
    /** Called with the start of the picked day. */
    onChange: (day: Date) => void
  }

const blocks = {
  calendar: {
    width: 400,
    maxWidth: "100%",
    padding: 8,
    borderRadius: 8,
    backgroundColor: "#fff",
  },
} satisfies StyleBlocks
