import { MessageState } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Api } from "../Api"
import type { MessageScope, ReceivedMessage } from "./types"

/**
 * Call this with the last message that the service names for a room. Newer messages on this device
 * were probably deleted while it was away, and the rooms list would still show them. So this asks
 * the service for them, until it finds one that still exists.
 */
export const checkNewer = async (
  api: Api,
  roomId: string,
  last: Pick<ReceivedMessage, "created"> | null,
): Promise<void> => {
  const [newest] = api.getLastUserMessages({ roomId, count: MOST })
  const isNewer = ({ created }: { created: Date }) => !last || created > new Date(last.created)
  for (const { uuid, topicId } of newest?.snapshot().filter(isNewer) ?? [])
    if (uuid && !(await checkMessage(api, { uuid, roomId, topicId }))) return
}

/** Opening the room removes all others. */
const MOST = 10

/**
 * Fetches a message again, and removes it if the service has deleted it. Resolves with true then.
 * Never rejects.
 */
export const checkMessage = async (
  api: Api,
  { uuid, roomId, topicId }: MessageScope & { uuid: string | null },
): Promise<boolean> => {
  const isMissing = await Promise.resolve(api.syncMessage({ uuid, roomId, topicId })).then(
    () => false,
    (failure) => failure?.response?.status === 404,
  )
  if (!isMissing || !uuid) return false
  const removal = { state: MessageState.REMOVED, messageUuids: [uuid] }
  await api.updateMessagesFromEvent(removal).catch(reporting("remove a deleted message"))
  return true
}
