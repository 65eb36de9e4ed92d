import type { MessageAttachment } from "@/data/protocol"
import {
  AttachmentState,
  BLUR_IMAGE_VIDEO_URL,
  generateId,
  isFile,
  isPayPost,
  isVideo,
  MAX_MESSAGE_CONTENT_LENGTH,
  MessageState,
  MessageType,
  SERVICE_TOPIC_IDS,
  SendingFailure,
  sleep,
  UNSENT_STATES,
  UPLOADED_STATES,
} from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { deleteSources } from "../attachments/localFiles"
import { sendInTurn } from "../sendInTurn"
import { changeExisting } from "./changeExisting"
import { createRow } from "./createRow"
import { editMessage } from "./editMessage"
import { findOrCreateTopic } from "./findOrCreateTopic"
import { readOutgoing, selectUnanswered } from "./outgoingMessages"
import { sendByRequest, sendLive, TIME_TO_ECHO } from "./sendMessage"
import type { EditedMessage, OutgoingMessage, StoredMessage } from "./types"
import { uploadRecording } from "./uploadRecording"
import { mustWait, sendLater, trySending } from "./waitingMessages"

/** In ms. Lets the chat render the new message before the other steps start. */
const PAUSE = 200

/**
 * Sends messages. Each message goes through these steps:
 *
 * 1. `addRoomMessage` stores it with its place: the room, the topic and the quoted message. From then
 *    on, it is visible, and its place only changes if its topic is deleted. Its state is SENDING.
 * 2. `trySending` starts the next steps. Without a connection, `sendLater` does this later.
 * 3. `handleMassageSending` creates the topic if the message names a new one, and uploads the files.
 *    The state is then PROCESSING.
 * 4. `addMessage` sends it over the websocket, or with a request if there is no websocket.
 * 5. The service sends it back, and `storeReceived` replaces the local copy. The state is then NEW.
 *    If the service has an earlier text, because the user has corrected the message after a try
 *    without an answer, the correction stays and is sent as an edit. A deletion is sent as well.
 *
 * If a step fails for good, the state is FAILED. The chat shows the reason, and the user can send the
 * message again.
 */
export class SendingMethods {
  /**
   * Stores a message and sends it. If its state is DRAFT, FAILED or SENDING, it is only stored.
   * Resolves when the message was sent, has failed, or waits for the network. Only rejects if there
   * is no room.
   */
  async addRoomMessage(this: Api, message: OutgoingMessage): Promise<void> {
    if (!message.roomId) throw new Error("roomId is required")
    const { db, sending } = this
    const id = message.id ?? generateId()
    const creatorId = this.currentUser?.id
    const row = { ...createRow(db, message, { id, isWaiting: sending.has(id) }), creatorId }
    if (row.state && UNSENT_STATES.includes(row.state)) return db.safeSave("Message", row)

    db.safeSave("Message", { ...row, state: MessageState.SENDING, failure: null })
    // The message is already being sent. It will be sent with the new text.
    if (sending.has(id)) return
    sending.add(id)
    await sleep(PAUSE)
    if (!mustWait(this, db, message.roomId) && (await trySending(this, db, id))) sending.delete(id)
    else sendLater(this, db, { id, roomId: message.roomId })
  }

  /**
   * Returns the function that sends a stored message. It rejects if the message can't be sent, and
   * stops without an error if the viewer signs out or deletes the message meanwhile.
   */
  handleMassageSending(this: Api, { id }: { id: string }): () => Promise<void> {
    const { db } = this
    return async () => {
      const message = readOutgoing(db, id)
      if (message?.state !== MessageState.SENDING) return
      if (Number(message.content?.message?.length) > MAX_MESSAGE_CONTENT_LENGTH)
        throw new Error(SendingFailure.TEXT_TOO_LONG)
      const topicId = await this.addTopicToMessage(message)
      if (message.type === MessageType.VOICE) await uploadRecording(this, message)
      const { attachments, isFailed, preview } = await this.handleAttachments({
        ...message,
        topicId,
      })
      const isPreviewed = preview && isPayPost(message.paymentRule)
      const blurUrl = isPreviewed && (await this.updatePaidContent(preview))

      // The viewer may have changed or deleted the message during the uploads.
      const current = db.getById("Message", id)
      if (!current) return
      const isAttachment = message.type === MessageType.ATTACHMENT
      const hasAttachments = isAttachment && attachments.length > 0
      const content = {
        ...current.content,
        ...(blurUrl && { blurUrl }),
        attachments: hasAttachments ? attachments : undefined,
      }
      // The viewer has removed all files, and there is no text.
      if (isAttachment && !hasAttachments && !content.message) return
      const type = isAttachment && !hasAttachments ? MessageType.TEXT : message.type
      // Store the uploaded files now, so that they are not uploaded again if a later step fails.
      if (hasAttachments) changeExisting(db, { id, content })
      if (isFailed) throw new Error(SendingFailure.FILE_NOT_UPLOADED)
      if (attachments.some(({ state }) => state === AttachmentState.DRAFT))
        throw new HttpError("The service was not reached")

      if (!changeExisting(db, { id, type, content, state: MessageState.PROCESSING })) return
      deleteSources(this, attachments)
      await this.addMessage(readOutgoing(db, id)!)
    }
  }

  /** Uploads the files of a message that are not uploaded yet. */
  async handleAttachments(this: Api, message: StoredMessage): Promise<PreparedAttachments> {
    const given = message.content?.attachments ?? []
    const ready = given.filter(({ state }) => !state || UPLOADED_STATES.includes(state))
    const waiting = given.filter(({ state }) => state && TO_UPLOAD.includes(state))
    if (!waiting.length) return { attachments: ready, isFailed: false }
    const { newAttachments, isHandledWithError, blurAttachment } =
      await this.uploadDraftOrFailedAttachments(
        waiting,
        message,
        message.id,
        message.roomId,
        isPayPost(message.paymentRule),
      )
    const uploaded = newAttachments.filter(({ state }) => state !== AttachmentState.REMOVED)
    return {
      // The uploads may have ended in a different order.
      attachments: [...ready, ...uploaded].sort(
        (one, other) => (one.order ?? 0) - (other.order ?? 0),
      ),
      isFailed: isHandledWithError,
      preview: blurAttachment,
    }
  }

  /** Creates the preview of a paid post for users who have not paid. Returns its address. */
  async updatePaidContent(this: Api, { url, name }: MessageAttachment): Promise<string> {
    if (isVideo(url)) return BLUR_IMAGE_VIDEO_URL
    if (isFile(url)) {
      const fileName = name ?? url?.split("/").at(-1) ?? ""
      return isVideo(fileName) ? BLUR_IMAGE_VIDEO_URL : fileName
    }
    try {
      const preview = { maxWidth: 50, quality: 0.1, isCache: false, isEncrypt: false }
      return (await this.uploadFile({ file: { url, name }, ...preview })).url
    } catch (failure) {
      if (failure instanceof HttpError) throw failure
      // This browser can't read the picture, so it can't make a preview.
      return BLUR_IMAGE_VIDEO_URL
    }
  }

  /** Stores the topic of a message, and returns it. */
  async addTopicToMessage(this: Api, message: StoredMessage): Promise<string | undefined> {
    const { db } = this
    const topicId = await this.getTopicId(message)
    if (message.newTopicName) changeExisting(db, { id: message.id, topicId, newTopicName: null })
    return topicId
  }

  /** Returns the topic of a message. If it was written for a new one, that is created now. */
  async getTopicId(
    this: Api,
    { roomId, topicId, newTopicName }: Pick<OutgoingMessage, "roomId" | "topicId" | "newTopicName">,
  ): Promise<string | undefined> {
    if (newTopicName) {
      // Several messages for the same new topic can be sent at the same time.
      return sendInTurn(this, `topics of ${roomId}`, () =>
        findOrCreateTopic(this, roomId, newTopicName),
      )
    }
    // "All Events" and the shop can't contain messages.
    if (topicId && SERVICE_TOPIC_IDS.includes(topicId)) throw new Error(SendingFailure.NO_TOPIC)
    return topicId ?? undefined
  }

  /**
   * Sends a prepared message to the service. Rejects if a request gets no answer. With a websocket,
   * the answer arrives as an event.
   */
  async addMessage(this: Api, message: StoredMessage): Promise<void> {
    if (!this.socket?.connected) return sendByRequest(this, message)
    sendLive(this, message)
    this.logPaidPostEvent(message)
  }

  logPaidPostEvent(
    this: Api,
    { id, roomId, paymentRule }: Pick<OutgoingMessage, "id" | "roomId" | "paymentRule">,
  ): void {
    Analytics.logMessageCreation({ paymentRule, roomId, messageId: id ?? "" })
  }

  /**
   * Changes a sent message. The change is visible immediately. Rejects if the service refuses it, so
   * that the caller can keep the new text.
   */
  updateMessage(this: Api, message: EditedMessage): Promise<void> {
    return editMessage(this, message)
  }

  /**
   * Called after the websocket was opened again: repeats the messages that got no answer over the
   * previous connection. If they get no answer over this one either, they have failed.
   */
  updateStuckMessages(this: Api): void {
    const { db, socket } = this
    const opened = socket?.lastOpened
    for (const { id } of selectUnanswered(this)) {
      const message = readOutgoing(db, id)
      if (message) socket?.addMessage(message, id)
      setTimeout(() => {
        const isSameConnection = socket?.connected && socket.lastOpened === opened
        if (isSameConnection && db.connected) this.safeFailMessage(id, MessageState.PROCESSING)
      }, TIME_TO_ECHO)
    }
  }

  /** Marks a message as failed if it is in the expected state. Otherwise returns false. */
  safeFailMessage(this: Api, id: string, expected: MessageState = MessageState.SENDING): boolean {
    const { db } = this
    let isExpected = true
    const failed = { id, state: MessageState.FAILED, failure: SendingFailure.NO_ANSWER }
    db.safeSaveWithConditions("Message", failed, (save) => {
      const stored = db.getById("Message", id)
      // A message with a uuid has reached the service. Only an edit is still on its way.
      isExpected = stored?.state === expected && !stored.uuid
      if (isExpected) save()
    })
    return isExpected
  }
}

type PreparedAttachments = {
  attachments: MessageAttachment[]
  /** Some files could not be uploaded. */
  isFailed: boolean
  /** A local file for making the preview of a paid post. */
  preview?: MessageAttachment
}

const TO_UPLOAD: readonly AttachmentState[] = [AttachmentState.DRAFT, AttachmentState.FAILED]
