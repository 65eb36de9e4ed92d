import { cast, type DatabaseClient, type Message, MessageServerJSONSchema } from "@/data/protocol"
import { errors, getMessageIdFromUUID, isPayPost, MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { HttpError } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { storeReceived } from "../messages/storeReceived"
import { changeExisting } from "./changeExisting"
import { describeEditDraft, nameEditDraft } from "./editDrafts"
import { isConfirmedLive } from "./isConfirmedLive"
import { sendDeletions } from "./sendDeletions"
import type { EditedMessage } from "./types"

/**
 * Shows the change immediately, marked as not confirmed, and sends it. Without a connection, it is
 * sent later. Rejects if the service refuses, and restores the message.
 */
export const editMessage = async (api: Api, message: EditedMessage): Promise<void> => {
  // The message itself has not reached the service yet.
  if (!message.uuid) throw new Error(errors.somethingWentWrong())
  const { db } = api
  show(db, message)
  await inTurn(`edit ${message.uuid}`, () => send(api, db, message))
}

/**
 * Repeats the edits that the service has not confirmed. If it refuses one, the new text is stored
 * as a draft, because the user isn't editing the message any more.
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
        // Drafts are opened in the composer, but paid posts have their own screen.
        const text = isPayPost(paymentRule) ? undefined : content?.message
        // A draft contains a later text.
        const isOutdated = db.getById("Message", nameEditDraft(message))
        if (text && !isOutdated)
          await api.addRoomMessage(describeEditDraft({ ...edited, id }, { topicId, text }))
        throw failure
      }
    }
    const report = (reason: unknown) =>
      api.emitter.emit("onBackgroundFailure", { code: "editRefused", reason })
    if (uuid) inTurn(`edit ${uuid}`, sendAgain).catch(report)
  }
}

/**
 * Sends the correction or deletion of a message that turns out to have reached the service before.
 * See `keepCorrection`.
 */
export const followCorrections = (api: Api, db: DatabaseClient): void => {
  const corrected = db.getCollection("Message").filtered("uuid == null AND isCorrected == true")
  corrected.addListener((_, { deletions }) => {
    if (!deletions.length) return
    sendEdits(api)
    sendDeletions(api)
  })
}

/** A sent message with changes that the service has not confirmed. */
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
  // Repeat this: the confirmation of an earlier change may have restored its text.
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
    changeExisting(db, { id, state: MessageState.NEW })
    await api.syncMessage({ uuid, roomId, topicId }).catch(ignoreUnreachable("restore a message"))
    throw failure
  }
}
