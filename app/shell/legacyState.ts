import {
  Localization,
  SharedStorage,
  STORAGE_KEY_AUTH,
  STORAGE_KEY_LOCALE,
  Storage,
  safeJSONParse,
} from "@/foundation"

const VIEWER = "persist:viewer"

/**
 * Migrates the sign-in and the language from the state of earlier versions. If storing them fails,
 * the old state is kept for the next start.
 */
export const applyLegacyStateMigration = async (): Promise<void> => {
  const text = await Storage.getItem(VIEWER)
  if (!text) return
  const viewer = safeJSONParse<{ token?: string; locale?: string }>(text)
  const token = safeJSONParse<string>(viewer?.token)
  const locale = safeJSONParse<string>(viewer?.locale)
  if (token) await SharedStorage.setItem(STORAGE_KEY_AUTH, token)
  if (locale) {
    await SharedStorage.setItem(STORAGE_KEY_LOCALE, locale)
    await Localization.setLocale()
  }
  await Storage.multiRemove(["persist:requests", VIEWER, "persist:root"])
}
