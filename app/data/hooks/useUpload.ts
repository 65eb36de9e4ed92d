import { useEffect } from "react"
import { errorAlert, errors } from "@/foundation"
import { type PickerOptions, useAttachment } from "./useAttachment"
import { useLatest } from "./useLatest"

/**
 * Lets the user pick a picture, which is cropped, or the media that the options describe.
 * `onUpload` receives the address of the uploaded file.
 */
export const useUpload = (onUpload: (address: string) => void, pickerProps?: PickerOptions) => {
  const { handler, loading, attachments } = useAttachment({ pickerProps })
  const latest = useLatest(onUpload)
  useEffect(() => {
    if (!attachments) return
    const address = attachments[0]?.url
    if (address) latest.current(address)
    // Files that couldn't be uploaded are left out.
    else errorAlert({ body: errors.somethingWentWrong() })
  }, [attachments, latest])
  return { loading, pick: () => void handler() }
}
