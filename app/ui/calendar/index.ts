export { DayField, type DayFieldProps } from "./DayField"
export { MonthCalendar, type MonthCalendarProps } from "./MonthCalendar"
export { TimeField, type TimeFieldProps } from "./TimeField"
export { TimePicker, type TimePickerProps } from "./TimePicker"
