/*
 * Compares the lock state of the topic with the one seen before, and turns a change into a banner.
 */
import { useEffect, useRef } from "react"
import { useUpdateEffect } from "@/data/hooks"
import { type Tip, useTip } from "@/ui"
import { messages } from "./messages"

/** Shows a banner for five seconds. It also announces when the topic is locked or unlocked. */
export const useTipMessage = (topic: {
  id: string
  isLocked?: boolean
}): [tip: Tip | undefined, showTip: (tip?: Tip) => void] => {
  const [tip, showTip] = useTip()

  // Has to stay before the effect below: on a switch to a locked topic, the old banner is cleared
  // first and the new one then shown.
  useUpdateEffect(() => showTip(), [topic.id])
  const { id, isLocked = false } = topic
  // Starts as unlocked, so opening a locked topic announces the lock.
  const known = useRef({ id, isLocked: false })
  useEffect(() => {
    const before = known.current
    known.current = { id, isLocked }
    if (isLocked && !before.isLocked) {
      showTip({ message: messages.lockTopic(), iconName: "admin-posting" })
    }
    // The ids are compared because moving from a locked topic to an open one unlocks nothing.
    if (!isLocked && before.isLocked && before.id === id) {
      showTip({ message: messages.unlockTopic(), iconName: "free-posting" })
    }
  }, [id, isLocked, showTip])
  return [tip, showTip]
}
