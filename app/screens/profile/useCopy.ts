import { common, errorAlert, errors } from "@/foundation"
import { copyText } from "@/platform/links"
import type { Tip } from "@/ui"

/** Returns a function that copies a text and tells the user so. */
export const useCopy = (showTip: (tip: Tip) => void) => async (text: string) => {
  try {
    await copyText(text)
    showTip({ message: common.copied(), iconName: "copy" })
  } catch {
    errorAlert({ body: errors.somethingWentWrong() })
  }
}
