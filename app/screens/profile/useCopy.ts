import { common, noop } from "@/foundation"
import { copyText } from "@/platform/links"
import type { Tip } from "@/ui"

/** Returns a function that copies a text and tells the user so. */
export const useCopy = (showTip: (tip: Tip) => void) => (text: string) =>
  void copyText(text).then(() => showTip({ message: common.copied(), iconName: "copy" }), noop)
