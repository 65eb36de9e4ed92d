import type { Message } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import { isUnreachable } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { MISSING, UNTOLD } from "../messages/situations"
import { sendEdit } from "./editMessage"

/** Sends the edits and deletions of sent messages that the service has not confirmed. */
export const sendUntold = (api: Api): void => {
  const { db } = api
  for (const { id, uuid } of db.getCollection("Message").filtered(UNTOLD).snapshot())
    inTurn(`edit ${uuid}`, async () => {
      // An earlier try may have succeeded in the meantime.
      const message = db.getById("Message", id)
      if (message?.untold === "change")
        await sendEdit(api, db, message).catch((reason) =>
          api.emitter.emit("onBackgroundFailure", { code: "editRefused", reason }),
        )
      if (message?.untold === "deletion") await sendDeletion(api, message)
    }).catch(ignoreUnreachable("send a change of a message"))
}

const sendDeletion = async (api: Api, message: Message): Promise<void> => {
  const { db } = api
  const { id, uuid, roomId, topicId } = message
  try {
    const place = { roomId, topicId: topicId ?? undefined }
    await api.http.deleteMessages({ ...place, messageUuids: [uuid!] })
    db.safeSave("Message", { id, untold: null })
  } catch (failure) {
    // If the service doesn't answer, the client tries again after the next connection. If the service
    // refuses, for example because a user has paid for the message, the other members still see it. So
    // show it to its author again.
    if (!isUnreachable(failure)) {
      db.safeSave("Message", { id, untold: null, modified: MISSING })
      await api.syncMessage({ uuid, roomId, topicId })
    }
    throw failure
  }
}
