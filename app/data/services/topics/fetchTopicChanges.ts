import type { Api } from "../Api"
import { isWithheld } from "../messages/boughtPosts"

/**
 * Some networks block websockets. Then this fetches what the service would send over it for an open
 * topic: the numbers of comments, the reactions to the newest messages, and the posts among them that
 * the viewer has bought on another device.
 */
export const fetchTopicChanges = async (
  api: Api,
  place: { roomId: string; topicId?: string },
): Promise<void> => {
  const newest = api.getMessages(place)[0]?.snapshot().slice(0, NEWEST) ?? []
  for (const { uuid, topicId, roomId } of newest.filter(isWithheld))
    await api.syncMessage({ uuid, roomId, topicId })
  await Promise.all([api.syncCommentsCount({ roomId: place.roomId }), api.syncReactions(newest)])
}

/** More than most screens can show. */
const NEWEST = 15
