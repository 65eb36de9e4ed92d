/*
 * Provides the two actions of the screen, `forward` and `move`, and one busy flag for both.
 * Forwarding hands the messages to `deliver` with a function that sends one of them, and moving is
 * a single request. Both end in `openTopic` on success and show an alert for what failed.
 */
import { useCallback } from "react"
import { useApi, useApiWithState } from "@/data/hooks"
import type { Topic } from "@/data/protocol"
import { errorAlert, errors, failureAlert, getTopicDisplayName } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { Navigation, useCloseScreen, useScreenFocus } from "@/platform/navigation"
import { deliver, type Forwarded } from "./deliver"
import { withOwnFiles } from "./sharedFiles"
import { texts } from "./texts"

/** Forwards or moves the messages, and opens their new topic. */
export const useForwarding = ({
  messages,
  isShareExt,
}: {
  messages: readonly Forwarded[]
  isShareExt: boolean
}) => {
  const addRoomMessage = useApi("addRoomMessage")
  const moveMessages = useApi("moveMessages")

  const { isFocused } = useScreenFocus()
  const close = useCloseScreen()
  /** Unless the user has left this screen or opened another one meanwhile. */
  const openTopic = useCallback(
    async (roomId: string, topicId: string) => {
      // Read before `close`, because closing takes the focus away from this screen.
      const isHere = isFocused()
      close()
      if (isHere) await Navigation.navigate("RoomChat", { roomId, topicId })
    },
    [isFocused, close],
  )

  // Resolves once the files are copied, so a later failure of the upload is reported but doesn't
  // reach `deliver`.
  const sendShared: typeof addRoomMessage = useCallback(
    async (message) => {
      const content = await withOwnFiles(message.content)
      // Don't wait for the upload: it can take long, and continues when the screen is closed.
      addRoomMessage({ ...message, content }).catch(reporting("send a shared message"))
    },
    [addRoomMessage],
  )

  const [forward, isForwarding] = useApiWithState(
    useCallback(
      async ({ topics, comment }: { topics: readonly Topic[]; comment: string }) => {
        const delivery = { messages, topics, comment, isShareExt }
        const { reached, missed } = await deliver(
          delivery,
          isShareExt ? sendShared : addRoomMessage,
        )
        // Both can happen in one call: if some topics are missed and another is reached, the alert
        // appears and the reached topic still opens.
        if (missed.length) {
          const names = missed.map(({ name }) => getTopicDisplayName(name)).join(", ")
          errorAlert({ body: texts.undeliveredTopics({ topics: names }) })
        }
        if (reached) await openTopic(reached.roomId, reached.id)
      },
      [messages, isShareExt, addRoomMessage, sendShared, openTopic],
    ),
  )

  const [requestMove, isMoving] = useApiWithState(moveMessages)
  const move = async (target: { roomId: string; topicId?: string; topicName?: string }) => {
    // The old topic is taken from the first message, so all messages must come from the same one.
    // Those without an id are skipped: "a", undefined, "b" gives ["a", "b"].
    const [topicId, failure] = await requestMove({
      ...target,
      oldTopicId: messages[0]?.topicId ?? "",
      messageIds: messages.flatMap(({ id }) => id ?? []),
    })
    if (topicId) return openTopic(target.roomId, topicId)
    if (failure) failureAlert(failure)
    // The messages were deleted meanwhile.
    else errorAlert({ body: errors.somethingWentWrong() })
  }
  // Covers either action, so that a caller can block both while one is running.
  return { forward, move, isBusy: isForwarding || isMoving }
}
