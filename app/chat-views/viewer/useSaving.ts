import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import type { AttachedFile } from "@/data/services"
import { TypeTipMessage } from "@/ui"
import type { MediaFile } from "./MediaGallery"

const TIP_DURATION = 3000

/** Saves one file at a time to the device, and shows the result for a few seconds. */
export const useSaving = () => {
  const saveToGallery = useApi("saveToGallery")
  const [isSaving, setIsSaving] = useState(false)
  const [tip, setTip] = useState<TypeTipMessage>()
  useEffect(() => {
    if (!tip) return
    const timer = setTimeout(() => setTip(undefined), TIP_DURATION)
    return () => clearTimeout(timer)
  }, [tip])

  const save = async (file: MediaFile) => {
    if (isSaving) return
    setTip(undefined)
    setIsSaving(true)
    try {
      await saveToGallery({ file: file as AttachedFile })
      setTip(TypeTipMessage.Saved)
    } catch {
      setTip(TypeTipMessage.Error)
    } finally {
      setIsSaving(false)
    }
  }
  return { isSaving, tip, save }
}
