import { useState } from "react"
import { useApi } from "@/data/hooks"
import { useDebouncedCallback, useInterval } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import type { History } from "./section"
import { FIRST_WINDOW, moveWindow } from "./viewsWindow"

/**
 * Keeps the view counts of the messages around the visible ones up to date. Returns the handler to
 * call with the position of the message in the middle of the screen.
 */
export const useViewCounts = (history: History): ((middle: number) => void) => {
  const { room, topic } = useChat()
  const { id: roomId, isPeeked } = room
  const topicId = topic.id
  const [window, setWindow] = useState(FIRST_WINDOW)
  const newest = history[window.start]
  const { size } = window

  const fetchMessagesViews = useApi("fetchMessagesViews")
  const request = useDebouncedCallback(
    () => fetchMessagesViews({ roomId, topicId, uuid: newest?.uuid ?? undefined, limit: size }),
    UNTIL_REQUEST,
  )
  const enable = size > 0 && !isPeeked
  // Not the uuid: a message that has just been written has none yet.
  useInterval(request, EVERY, { immediately: true, enable }, [roomId, topicId, newest?.id, size])

  return useDebouncedCallback(
    (middle: number) => setWindow((known) => moveWindow(known, middle, history.length)),
    UNTIL_MOVED,
  )
}

const EVERY = 30_000
const UNTIL_REQUEST = 1000
/** Milliseconds without scrolling until the view counts follow the new position. */
const UNTIL_MOVED = 5500
