import { common, failureAlert } from "@/foundation"
import { copyText } from "@/platform/links"
import type { Banner } from "./useBanner"

/** Copies a text and tells the user so, or why that has failed. */
export const copyWithBanner = (text: string, showBanner: (banner: Banner) => void): Promise<void> =>
  copyText(text).then(
    () => showBanner({ message: common.copied(), iconName: "copy" }),
    failureAlert,
  )
