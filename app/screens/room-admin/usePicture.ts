import { useEffect } from "react"
import { useAttachment, useLatest } from "@/data/hooks"
import { errorAlert, errors } from "@/foundation"

/** Lets the user pick a picture. `onUpload` receives its address. */
export const usePicture = (onUpload: (image: string) => void) => {
  const { handler, loading, attachments } = useAttachment()
  const latest = useLatest(onUpload)
  useEffect(() => {
    if (!attachments) return
    const image = attachments[0]?.url
    if (image) latest.current(image)
    // Pictures that couldn't be uploaded are left out.
    else errorAlert({ body: errors.somethingWentWrong() })
  }, [attachments, latest])
  return { loading, pick: () => void handler() }
}
