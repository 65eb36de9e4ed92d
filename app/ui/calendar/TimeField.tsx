import { useState } from "react"
import { formatTime } from "@/foundation"
import { InputWithLabel, type InputWithLabelProps } from "../components"
import { TimePicker, type TimePickerProps } from "./TimePicker"

/** A form field for a time of day, which the user picks from a wheel. */
export const TimeField = ({
  title,
  value,
  isUnknown = false,
  errorMessage,
  onChange,
  ...rest
}: TimeFieldProps) => {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <InputWithLabel
        title={title}
        value={isUnknown ? "—" : formatTime(new Date(2000, 0, 1, 0, value))}
        errorMessage={errorMessage}
        onPress={() => setOpen(true)}
      />
      <TimePicker
        {...rest}
        accessibilityLabel={title}
        value={value}
        visible={isOpen}
        onToggle={setOpen}
        onApply={(picked) => {
          setOpen(false)
          onChange(picked)
        }}
      />
    </>
  )
}

export type TimeFieldProps = Pick<InputWithLabelProps, "errorMessage"> &
  Pick<TimePickerProps, "value" | "firstHour"> & {
    title: string
    /** Shows a dash instead of the time. The picker still starts there. */
    isUnknown?: boolean
    onChange: (value: number) => void
  }
