import { cast, type DatabaseClient, type Message, MessageServerJSONSchema } from "@/data/protocol"
import { errors, getMessageIdFromUUID, isPayPost, MessageState, noop } from "@/foundation"
import type { HttpError } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import type { OutgoingMessage } from "../session/SendingMethods"
import { changeExisting } from "./changeExisting"
import { describeEditDraft } from "./editDraft"
import { isConfirmedLive } from "./isConfirmedLive"
import { storeReceived } from "./storeReceived"

/** A message of the service as the viewer wants it to be. */
export type EditedMessage = OutgoingMessage & { uuid: string }

/**
 * The change shows at once, as one that the service has not confirmed. Without a connection it
 * stays so until there is one. Fails when the service refuses it; the message is then as it was.
 */
export const editMessage = async (api: Api, message: EditedMessage): Promise<void> => {
  // It is still on its way to the service itself.
  if (!message.uuid) throw new Error(errors.somethingWentWrong())
  const { db } = api
  show(db, message)
  await inTurn(`edit ${message.uuid}`, () => send(api, db, message))
}

/**
 * Sends the changes again that the service has not confirmed. Of one that it refuses, the text is
 * kept as a draft: its writer has gone on to something else.
 */
export const sendEdits = (api: Api): void => {
  const { db } = api
  for (const { id, uuid } of db.getCollection("Message").filtered(PROCESSING)) {
    const sendAgain = async () => {
      const message = db.getById("Message", id)
      if (!message || !isEdit(message)) return
      const { topicId, content, paymentRule } = message
      const edited = { ...message.toJSON(), content } as EditedMessage
      try {
        await send(api, db, edited)
      } catch (failure) {
        // Paid posts are written in a screen of their own.
        const text = isPayPost(paymentRule) ? undefined : content?.message
        if (text) await api.addRoomMessage(describeEditDraft({ ...edited, id }, { topicId, text }))
        throw failure
      }
    }
    const report = (reason: unknown) =>
      api.emitter.emit("onBackgroundFailure", { code: "editRefused", reason })
    if (uuid) inTurn(`edit ${uuid}`, sendAgain).catch(report)
  }
}

/** A message that the service has, in a form that it doesn't know yet. */
export const isEdit = ({ state, uuid }: Pick<Message, "state" | "uuid">): boolean =>
  state === MessageState.PROCESSING && Boolean(uuid)

const PROCESSING = `state == "${MessageState.PROCESSING}"`

const show = (db: DatabaseClient, message: EditedMessage) => {
  const { uuid, content, mentions, viewCost, currency } = message
  const id = getMessageIdFromUUID(uuid)
  const state = MessageState.PROCESSING
  changeExisting(db, { id, content, mentions, viewCost, currency, state })
}

const send = async (api: Api, db: DatabaseClient, message: EditedMessage): Promise<void> => {
  if (!db.connected) return
  const { uuid, roomId, topicId } = message
  const id = getMessageIdFromUUID(uuid)
  // The confirmation of an earlier change has brought back the text of that one.
  show(db, message)
  const waiting = db.getCollection("Message").filtered(`id == $0 AND ${PROCESSING}`, id)
  if (await isConfirmedLive(api, waiting, (socket) => socket.updateMessage(message))) return
  if (!db.connected) return
  const body = cast(MessageServerJSONSchema, message, { dropUndeclared: true })
  try {
    const { data } = await api.http.updateMessage({ ...body, roomId, uuid })
    db.safeBulkSave(() => storeReceived(db, [data]))
  } catch (failure) {
    const { status = 500 } = (failure as HttpError).response ?? {}
    if (status >= 500 || !db.connected) return
    db.safeSave("Message", { id, state: MessageState.NEW })
    await api.syncMessage({ uuid, roomId, topicId }).catch(noop)
    throw failure
  }
}
