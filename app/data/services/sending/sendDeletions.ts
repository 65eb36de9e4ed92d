import type { Message } from "@/data/protocol"
import { MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { isUnreachable } from "@/platform/http"
import type { Api } from "../Api"
import { MISSING } from "../messages/storeReceived"

/**
 * The viewer has deleted messages that seemed not to be sent, but had reached the service. Deletes
 * them there too, so that the others don't see them any longer.
 */
export const sendDeletions = (api: Api): void => {
  const { db } = api
  const isDeleted = "state == $0 AND isCorrected == true AND uuid != null AND modified > $1"
  const deleted = db.getCollection("Message").filtered(isDeleted, MessageState.REMOVED, MISSING)
  for (const message of deleted.snapshot())
    sendDeletion(api, message).catch(ignoreUnreachable("delete a message that had been sent"))
}

const sendDeletion = async (api: Api, message: Message): Promise<void> => {
  const { db } = api
  const { id, uuid, roomId, topicId } = message
  try {
    const place = { roomId, topicId: topicId ?? undefined }
    await api.http.deleteMessages({ ...place, messageUuids: [uuid!] })
    db.safeSave("Message", { id, isCorrected: false })
  } catch (failure) {
    // Without an answer, the next connection repeats this. After a refusal, the others still see the
    // message, for instance because somebody has paid for it. So the viewer has to see it, too.
    if (!isUnreachable(failure)) {
      db.safeSave("Message", { id, isCorrected: false, modified: MISSING })
      await api.syncMessage({ uuid, roomId, topicId })
    }
    throw failure
  }
}
