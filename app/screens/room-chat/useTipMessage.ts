import { useCallback, useEffect, useRef, useState } from "react"
import { useUpdateEffect } from "@/data/hooks"
import { hapticTrigger } from "@/foundation"
import type { TipOfList } from "./list"
import { messages } from "./messages"

type Tip = TipOfList | undefined

/** Shows a banner for five seconds. It also announces when the topic is locked or unlocked. */
export const useTipMessage = (topic: {
  id: string
  isLocked?: boolean
}): [tip: Tip, showTip: (tip?: Tip) => void] => {
  const [tip, setTip] = useState<Tip>()
  const showTip = useCallback((next?: Tip) => {
    setTip(next)
    if (next) hapticTrigger()
  }, [])
  useEffect(() => {
    if (!tip) return
    const timer = setTimeout(setTip, DURATION)
    return () => clearTimeout(timer)
  }, [tip])

  useUpdateEffect(() => showTip(), [topic.id])
  const { id, isLocked = false } = topic
  const known = useRef({ id, isLocked: false })
  useEffect(() => {
    const before = known.current
    known.current = { id, isLocked }
    if (isLocked && !before.isLocked) {
      showTip({ message: messages.lockTopic(), iconName: "admin-posting" })
    }
    if (!isLocked && before.isLocked && before.id === id) {
      showTip({ message: messages.unlockTopic(), iconName: "free-posting" })
    }
  }, [id, isLocked, showTip])
  return [tip, showTip]
}

const DURATION = 5000
