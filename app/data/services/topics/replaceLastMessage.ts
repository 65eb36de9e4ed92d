import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"

/**
 * Call it after a topic was deleted or unfollowed. If the room's last message was written there,
 * fetches the one of the remaining topics: the device may not have any other message of the room.
 */
export const replaceLastMessage = (api: Api, topicId: string): void => {
  const { db } = api
  const room = db.getById("Room", db.getById("Topic", topicId)?.roomId ?? "")
  if (room?.lastMessage?.topicId === topicId)
    api.syncRoom({ id: room.id }).catch(ignoreUnreachable("fetch a room's last message"))
}
