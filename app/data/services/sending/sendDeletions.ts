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
    // If the service doesn't answer, the client tries again after the next connection. If the service
    // refuses, for example because a user has paid for the message, the other members still see it. So
    // show it to its author again.
    if (!isUnreachable(failure)) {
      db.safeSave("Message", { id, isCorrected: false, modified: MISSING })
      await api.syncMessage({ uuid, roomId, topicId })
    }
    throw failure
  }
}
