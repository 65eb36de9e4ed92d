/*
 * Refreshes the room of the current chat route, unless it is peeked. The topic is switched while
 * the fetches are running, and the promise resolves when they are done.
 */
import { DEFAULT_TOPIC_ID } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import type { Api } from "../Api"

/** Fetches the changes in the chat that is on the screen. */
export const syncShownRoom = async (api: Api): Promise<void> => {
  const route = await Navigation.getCurrentRoute()
  const { roomId, topicId } = (route?.params ?? {}) as { roomId?: string; topicId?: string }
  const isChat = route?.routeName === "RoomChat" || route?.routeName === "RoomChatWithoutTopic"
  if (!isChat || !roomId || api.db.getById("Room", roomId)?.isPeeked) return
  const fetches = [api.getMessages({ roomId })[1]?.(), api.syncUsers({ roomId })]
  // With `||`, an empty topic id also becomes the default.
  api.switchToTopic({ id: topicId || DEFAULT_TOPIC_ID, roomId })
  await Promise.all(fetches)
}
