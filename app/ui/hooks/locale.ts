import { useSyncExternalStore } from "react"
import { i18n, Localization } from "@/foundation"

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
  useLocale()
  return formatDate(value, format)
}

/** The default format is a short numeric date that fits in a narrow row. */
const formatDate = (value: Time, format = SHORT): string | undefined => {
  if (value === undefined || value === null) return undefined
  try {
    return formatterOf(format).format(new Date(value))
  } catch {
    return String(value)
  }
}

const SHORT: Intl.DateTimeFormatOptions = {}

/** Creating a formatter takes far longer than using it, so each format keeps its latest one. */
const formatterOf = (format: Intl.DateTimeFormatOptions): Intl.DateTimeFormat => {
  const { locale, locales = locale } = i18n
  const known = formatters.get(format)
  if (known?.locale === locale) return known.formatter
  const formatter = new Intl.DateTimeFormat([locales, "en"].flat(), format)
  formatters.set(format, { locale, formatter })
  return formatter
}

const formatters = new WeakMap<object, { locale: string; formatter: Intl.DateTimeFormat }>()
