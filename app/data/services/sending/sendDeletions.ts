import { MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { isUnreachable } from "@/platform/http"
import type { Api } from "../Api"

/**
 * The viewer has deleted messages that seemed not to be sent, but had reached the service. Deletes
 * them there too, so that the others don't see them any longer.
 */
export const sendDeletions = (api: Api): void => {
  const { db } = api
  const deleted = db
    .getCollection("Message")
    .filtered("state == $0 AND isCorrected == true AND uuid != null", MessageState.REMOVED)
  for (const { id, uuid, roomId, topicId } of deleted.snapshot()) {
    const selection = { roomId, topicId: topicId ?? undefined, messageUuids: [uuid!] }
    const finish = () => db.safeSave("Message", { id, isCorrected: false })
    api.http.deleteMessages(selection).then(finish, (failure) => {
      ignoreUnreachable("delete a message that had been sent")(failure)
      // After a refusal, there is nothing left to do. Otherwise the next connection repeats this.
      if (!isUnreachable(failure)) finish()
    })
  }
}
