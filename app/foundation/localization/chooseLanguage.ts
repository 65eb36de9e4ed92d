import { type DeviceLocale, findBestAvailableLanguage, type Language } from "@/platform/locale"

/**
 * Chooses the language: the requested one, else the stored one, else the one that the device
 * prefers.
 */
export const chooseLanguage = (
  wish: {
    /** The language that the user has just chosen. */
    asked?: string | undefined
    /** The language that the user chose earlier. */
    stored?: string | undefined
  },
  device: DeviceLocale[],
  build: {
    /** In the order in which they are offered. */
    languages: readonly string[]
    fallback: Language
    /** Use only the device's first language, and only if exactly its code is available. */
    isExactMatchOnly: boolean
    /** Use the fallback instead of the device's language. */
    isDeviceIgnored: boolean
  },
): Language => {
  if (build.isExactMatchOnly && !wish.asked) {
    const preferred = build.isDeviceIgnored ? undefined : device[0]?.languageCode
    const candidate = wish.stored ?? preferred ?? build.fallback.languageTag
    return build.languages.includes(candidate)
      ? { languageTag: candidate, isRTL: false }
      : build.fallback
  }
  const chosen = wish.asked ?? wish.stored
  const candidates = chosen ? [chosen] : build.languages
  return (
    findBestAvailableLanguage(candidates, device) ?? { languageTag: candidates[0]!, isRTL: false }
  )
}
