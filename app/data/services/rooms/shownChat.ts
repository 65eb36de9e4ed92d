import { DEFAULT_TOPIC_ID } from "@/foundation"
import { getAppState } from "@/platform/appState"
import type { Api } from "../Api"

/** The chat that is open on top of the other screens. */
export type ShownChat = {
  roomId: string
  /** With the default topic, the chat shows the messages of all topics. */
  topicId: string
  /** The topic consists of the comments on a message. */
  isCommentsMode: boolean
}

/** Whether the viewer is looking at the chat with this message. */
export const isOnScreen = (
  { shownChat }: Api,
  { roomId, topicId }: { roomId: string; topicId?: string | null },
): boolean =>
  getAppState() === "active" &&
  shownChat?.roomId === roomId &&
  (shownChat.topicId === DEFAULT_TOPIC_ID || shownChat.topicId === topicId)

/** Fetches the changes in the shown chat. */
export const syncShownChat = async (api: Api): Promise<void> => {
  if (!api.shownChat) return
  const { roomId, topicId, isCommentsMode: isCommentsSync } = api.shownChat
  if (api.db.getById("Room", roomId)?.isPeeked) return
  const [, fetchMessages] = api.getMessages({ roomId, topicId, isCommentsSync })
  const fetches = [fetchMessages?.(), api.syncUsers({ roomId })]
  api.switchToTopic({ id: topicId, roomId })
  await Promise.all(fetches)
}
