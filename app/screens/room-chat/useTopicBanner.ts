/*
 * Ties a banner to the topic on screen: a change of topic clears it, and a change of lock state
 * replaces it.
 */
import { useEffect, useRef } from "react"
import { type Banner, useBanner } from "@/ui"
import { useUpdateEffect } from "@/ui/hooks"
import { texts } from "./texts"

/** Shows a banner for five seconds. It also announces when the topic is locked or unlocked. */
export const useTopicBanner = (topic: {
  id: string
  isLocked?: boolean
}): [banner: Banner | undefined, showBanner: (banner?: Banner) => void] => {
  const [banner, showBanner] = useBanner()

  useUpdateEffect(() => showBanner(), [topic.id])
  const { id, isLocked = false } = topic
  // Starts as unlocked, so a topic that is already locked when first shown is announced.
  const known = useRef({ id, isLocked: false })
  useEffect(() => {
    const before = known.current
    known.current = { id, isLocked }
    if (isLocked && !before.isLocked) {
      showBanner({ message: texts.lockTopic(), iconName: "admin-posting" })
    }
    // Leaving a locked topic for an unlocked one isn't an unlocking, hence the same id.
    if (!isLocked && before.isLocked && before.id === id) {
      showBanner({ message: texts.unlockTopic(), iconName: "free-posting" })
    }
  }, [id, isLocked, showBanner])
  return [banner, showBanner]
}
