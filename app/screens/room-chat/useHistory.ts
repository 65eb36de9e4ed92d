import { useEffect, useState } from "react"
import { useApi, useGetMessages, useSynced } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { hasOtherRecords } from "@/foundation"
import { useRetry } from "@/platform/network"
import { useInterval, useLatest, useUpdateEffect } from "@/ui/hooks"
import { useChat } from "./ChatProvider"

/**
 * The messages of the topic, newest first. While `isLoading` is set, some may be missing; while
 * `isOpening` is set, all of them may be. Failed requests are repeated. If there has never been an
 * answer, `isUnknown` is set: the device knows the latest message at most, and the caller offers to
 * `reload`.
 */
export const useHistory = () => {
  const { room, topic, isCommentsMode } = useChat()
  const { id: roomId, isPeeked } = room
  const scope = { topicId: topic.id, isCommentsSync: isCommentsMode }
  const history = useGetMessages({ roomId, ...scope }, hasOtherRecords)
  const getMessages = useApi("getMessages")
  const [hasFailedAgain, setFailedAgain] = useState<boolean>()
  const latest = useLatest(async () => {
    try {
      await getMessages({ roomId, ...scope })[1]?.()
      setFailedAgain(false)
    } catch {
      setFailedAgain(true)
    }
  })
  const hasFailed = hasFailedAgain ?? history.error !== undefined
  const isUnknown = hasFailed && (isCommentsMode ? !history.data?.length : !room.synced)

  // Members fetch the history when the chat opens, and after each loss of the connection. Previews
  // fetch it once.
  const [missing, setMissing] = useState<"all" | "some" | undefined>(
    isPeeked && room.synced ? undefined : "all",
  )
  const onMessagesSynced = useApi("onMessagesSynced")
  // Always listen, because a quick answer can arrive before `missing` is rendered.
  useEffect(
    () => onMessagesSynced((isSynced) => isSynced && setMissing(undefined)).remove,
    [onMessagesSynced],
  )
  const fetchMissing = () => {
    setMissing((known) => known ?? "some")
    latest.current()
  }
  const isSynced = useSynced()
  const lacksMessages = hasFailed && !isUnknown
  useRetry(lacksMessages, fetchMissing)
  // Nothing on the screen shows that messages are missing, so the user can't ask for them.
  const isWaiting = lacksMessages && isSynced && !missing
  useInterval(fetchMissing, TRY_AGAIN, { enable: isWaiting, isFocusEffect: true })
  useUpdateEffect(() => {
    if (isPeeked) return
    if (isSynced) latest.current()
    else setMissing((known) => known ?? "some")
  }, [isSynced])
  return {
    messages: history.data ?? NO_MESSAGES,
    isLoading: missing !== undefined,
    isOpening: missing === "all",
    isUnknown,
    reload: () => {
      setMissing("all")
      latest.current()
    },
  }
}

/** In ms. */
const TRY_AGAIN = 5000
const NO_MESSAGES: readonly Message[] = []
