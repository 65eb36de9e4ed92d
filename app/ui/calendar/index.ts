export { DayField, type DayFieldProps } from "./DayField"
export { MonthCalendar, type MonthCalendarProps } from "./MonthCalendar"
