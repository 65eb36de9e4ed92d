import { convertToDate, getDatesDiff } from "@/foundation"
import { useFormattedDate } from "../locale"

/** Returns the time since the date in ms, and the formatted date. */
export const useTimeAgo = (
  value: Parameters<typeof useFormattedDate>[0],
  _unused?: unknown,
  { format }: { format?: Intl.DateTimeFormatOptions } = {},
): [milliseconds: number, text: string | undefined] => {
  const text = useFormattedDate(convertToDate(value) ?? new Date(), format)
  return [getDatesDiff({ dateFrom: convertToDate(value) ?? new Date() }), text]
}
