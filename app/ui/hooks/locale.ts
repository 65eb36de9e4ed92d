import { useSyncExternalStore } from "react"
import { i18n, Localization } from "@/foundation"

type Time = string | number | Date | null | undefined

/** The language of the interface, such as "en". */
export const useLocale = (): string => useSyncExternalStore(follow, getLocale)

const getLocale = () => Localization.getLocale()
const follow = (listener: () => void) => Localization.onLocalizationChanged(listener).remove

/**
 * Formats a date in the language of the interface. A value that isn't a date is returned unchanged.
 * The default format is a short numeric date that fits in a narrow row.
 */
export const useFormattedDate = (
  value: Time,
  format: Intl.DateTimeFormatOptions = {},
): string | undefined => {
  useLocale()
  if (value === undefined || value === null) return undefined
  try {
    return i18n.date(new Date(value), format)
  } catch {
    return String(value)
  }
}
