/*
 * Judges by age whether the feed is due, and refreshes it: the service rebuilds it before it is
 * read, and the messages are stored before the posts that refer to them.
 */
import type { FeedPost, RecordValues } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"

const MINUTE = 60_000

/** Whether the feed has to be fetched again. `latest` is the time of the last fetch. */
export const isFeedStale = (latest: Date | undefined, isForced: boolean, now: Date): boolean =>
  !latest || now.getTime() - latest.getTime() > (isForced ? 10 : 60) * MINUTE

/** Posts leave the feed after seven days. */
export const FEED_LIFE = 7 * 24 * 60 * MINUTE

export const fetchFeed = async (
  api: Api,
  synced: Date,
): Promise<{ data: RecordValues<FeedPost>[] }> => {
  const { db } = api
  await api.http.reBuildFeed()
  const { data: messages = [] } = await api.http.getFeedMessages()
  await api.processSyncedMessages(messages, { updateTopicsActivity: false })
  const posts = messages.map(({ id, uuid, roomId }) => ({ id, uuid, roomId, synced }))
  // The database may have been disconnected during the requests.
  if (posts.length && db.connected) {
    const rooms = new Set(posts.map(({ roomId }) => roomId))
    const unknown = [...rooms].filter((id) => !db.getById("Room", id))
    // Not awaited, so posts can be saved before their rooms have arrived.
    if (unknown.length)
      api.syncRooms({ ids: unknown }).catch(ignoreUnreachable("fetch the rooms of the feed"))
    db.saveAll("FeedPost", posts)
  }
  // Runs even if the answer was empty, so old posts still go.
  if (db.connected) api.removeOutDatedFeedPosts()
  return { data: posts }
}
