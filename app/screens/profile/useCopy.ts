import { common, errorAlert, errors } from "@/foundation"
import { copyText } from "@/platform/links"
import type { Banner } from "@/ui"

/** Returns a function that copies a text and tells the user so. */
export const useCopy = (showBanner: (banner: Banner) => void) => async (text: string) => {
  try {
    await copyText(text)
    showBanner({ message: common.copied(), iconName: "copy" })
  } catch {
    errorAlert({ body: errors.somethingWentWrong() })
  }
}
