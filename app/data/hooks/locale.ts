import { useMemo, useSyncExternalStore } from "react"
import { convertToDate, getDatesDiff, i18n, Localization } from "@/foundation"

type Time = string | number | Date | null | undefined

/** The language of the interface, such as "en". */
export const useLocale = (): string => useSyncExternalStore(follow, getLocale)

const getLocale = () => Localization.getLocale()
const follow = (listener: () => void) => Localization.onLocalizationChanged(listener).remove

/**
 * Formats a date in the language of the interface. A value that isn't a date is returned unchanged.
 */
export const useFormattedDate = (
  value: Time,
  format?: Intl.DateTimeFormatOptions,
): string | undefined => {
  const locale = useLocale()
  const time = value instanceof Date ? value.getTime() : value
  const formatKey = JSON.stringify(format)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the format is compared by its value
  return useMemo(() => formatDate(value, format), [time, formatKey, locale])
}

/** Returns the time since the date in ms, and the formatted date. */
export const useTimeAgo = (
  value: Time,
  _unused?: unknown,
  { format }: { format?: Intl.DateTimeFormatOptions } = {},
): [milliseconds: number, text: string | undefined] => {
  const text = useFormattedDate(convertToDate(value) ?? new Date(), format)
  return [getDatesDiff({ dateFrom: convertToDate(value) ?? new Date() }), text]
}

/** The default format is a short numeric date that fits in a narrow row. */
const formatDate = (value: Time, format: Intl.DateTimeFormatOptions = {}): string | undefined => {
  if (value === undefined || value === null) return undefined
  try {
    return i18n.date(new Date(value), format)
  } catch {
    return String(value)
  }
}
