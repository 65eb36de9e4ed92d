import { useMemo, useSyncExternalStore } from "react"
import { convertToDate, getDatesDiff, i18n, Localization } from "@/foundation"

type Time = string | number | Date | null | undefined

/** The tag of the interface's language. */
export const useLocale = (): string => useSyncExternalStore(follow, getLocale)

const getLocale = () => Localization.getLocale()
const follow = (listener: () => void) => Localization.onLocalizationChanged(listener).remove

/** As people write dates in the interface's language. What is no date comes back as it is. */
export const useFormattedDate = (
  value: Time,
  format?: Intl.DateTimeFormatOptions,
): string | undefined => {
  const locale = useLocale()
  const time = value instanceof Date ? value.getTime() : value
  const said = JSON.stringify(format)
  // biome-ignore lint/correctness/useExhaustiveDependencies: they count by what they say
  return useMemo(() => formatDate(value, format), [time, said, locale])
}

/** How many milliseconds ago, and the formatted date. */
export const useTimeAgo = (
  value: Time,
  _unused?: unknown,
  { format }: { format?: Intl.DateTimeFormatOptions } = {},
): [milliseconds: number, text: string | undefined] => {
  const text = useFormattedDate(convertToDate(value) ?? new Date(), format)
  return [getDatesDiff({ dateFrom: convertToDate(value) ?? new Date() }), text]
}

/** Without a format: in figures, as a narrow row has room for. */
const formatDate = (value: Time, format: Intl.DateTimeFormatOptions = {}): string | undefined => {
  if (value === undefined || value === null) return undefined
  try {
    return i18n.date(new Date(value), format)
  } catch {
    return String(value)
  }
}
