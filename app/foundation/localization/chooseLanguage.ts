import { type DeviceLocale, findBestAvailableLanguage, type Language } from "@/platform/locale"

/** The language to speak: what was asked for, else what was stored, else what the device prefers. */
export const chooseLanguage = (
  wish: {
    /** What the user picks at this moment. */
    asked?: string | undefined
    /** What the user picked last. */
    stored?: string | undefined
  },
  device: DeviceLocale[],
  build: {
    /** In the order in which they are offered. */
    languages: readonly string[]
    fallback: Language
    /** Only the device's first language counts, and only when its code is among ours as it is. */
    isExactMatchOnly: boolean
    /** Where nothing is stored, the fallback takes the place of the device's language. */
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
  const wanted = wish.asked ?? wish.stored
  const candidates = wanted ? [wanted] : build.languages
  return (
    findBestAvailableLanguage(candidates, device) ?? { languageTag: candidates[0]!, isRTL: false }
  )
}
