/*
 * Runs a save through the API and turns its outcome into a banner, which an effect clears after
 * 3000 ms. `save` catches a failure, so callers learn of it from `banner` and not from a rejected
 * promise.
 */
import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import type { AttachedFile } from "@/data/services"
import { TypeTipMessage } from "@/ui"
import type { MediaFile } from "./MediaGallery"

const BANNER_DURATION = 3000

/** Saves one file at a time to the device, and shows the result for a few seconds. */
export const useSaving = () => {
  const saveToGallery = useApi("saveToGallery")
  const [isSaving, setIsSaving] = useState(false)
  const [banner, setBanner] = useState<TypeTipMessage>()
  useEffect(() => {
    if (!banner) return
    const timer = setTimeout(() => setBanner(undefined), BANNER_DURATION)
    return () => clearTimeout(timer)
  }, [banner])

  const save = async (file: MediaFile) => {
    if (isSaving) return
    // This also cancels the timer of the old banner. If the same result came again 2000 ms later,
    // that timer would hide it after 1000 ms.
    setBanner(undefined)
    setIsSaving(true)
    try {
      await saveToGallery({ file: file as AttachedFile })
      setBanner(TypeTipMessage.Saved)
    } catch {
      setBanner(TypeTipMessage.Error)
    } finally {
      setIsSaving(false)
    }
  }
  return { isSaving, banner, save }
}
