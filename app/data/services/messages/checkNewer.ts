import { MessageState } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Api } from "../Api"
import type { MessageScope, ReceivedMessage } from "./types"

/**
 * Call this with the last message that the service names for a room. Newer messages on this device
 * were probably deleted while it was away, and the rooms list would still show them. So this fetches
 * what has changed since the newest one was written.
 */
export const checkNewer = async (
  api: Api,
  roomId: string,
  last: Pick<ReceivedMessage, "created"> | null,
): Promise<void> => {
  const written = api.getLastUserMessages({ roomId, count: MOST_UNSENT })[0]?.snapshot() ?? []
  const newest = written.find(({ uuid }) => uuid)
  if (!newest || (last && newest.created <= new Date(last.created))) return
  const { data = [] } = await api.http.getMessagesBySynced(roomId, { modified: newest.created })
  await api.processSyncedMessages(data, { roomId })
}

/** Messages that wait to be sent can be newer than those that the service knows. */
const MOST_UNSENT = 10

/** Fetches a message again, and removes it if the service has deleted it. Never rejects. */
export const checkMessage = async (
  api: Api,
  { uuid, roomId, topicId }: MessageScope & { uuid: string | null },
): Promise<void> => {
  const isMissing = await Promise.resolve(api.syncMessage({ uuid, roomId, topicId })).then(
    () => false,
    (failure) => failure?.response?.status === 404,
  )
  if (!isMissing || !uuid) return
  const removal = { state: MessageState.REMOVED, messageUuids: [uuid] }
  await api.updateMessagesFromEvent(removal).catch(reporting("remove a deleted message"))
}
