import type { MessageAttachment, MessageContent } from "@/data/protocol"
import {
  cast,
  type DatabaseClient,
  type Message,
  MessageDatabaseJSONSchema,
  type RecordValues,
} from "@/data/protocol"
import {
  AttachmentState,
  BLUR_IMAGE_VIDEO_URL,
  generateId,
  getTopicIdByName,
  getTopicName,
  isFile,
  isPayPost,
  isVideo,
  MessageState,
  MessageType,
  SERVICE_TOPIC_IDS,
  sleep,
} from "@/foundation"
import { getServiceTime, HttpError } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import type { Api } from "../Api"
import { deleteSources } from "../attachments/localFiles"
import { changeExisting } from "../messages/changeExisting"
import { readOutgoing } from "./readOutgoing"
import { mustWait, sendLater, trySending } from "./waitingMessages"

/** A message as the client writes it. */
export type OutgoingMessage = Omit<RecordValues<Message>, "roomId"> & {
  roomId: string
  content?: MessageContent
}

export type SendingOptions = {
  /** Let the first hashtag of the text name the topic. */
  maybeCreateTopic?: boolean
  /** The text whose hashtag counts, when it isn't the message's own. */
  topicText?: string
  /** The viewer may not create topics in this room. */
  isAddTopicRestricted?: boolean
  /** The message had to wait: the viewer may have gone elsewhere. */
  hasWaited?: boolean
}

export type StoredMessage = OutgoingMessage & { id: string }

/** Lets the chat show the message before anything else happens. */
const PAUSE = 200

/** The way of a message from the composer to the service. */
export class SendingMethods {
  /**
   * Stores the message, so that it shows at once, and sends it unless its state says that it is
   * only to be kept. Ends when the message has left, has failed, or waits for the service, which may
   * take hours. Only a missing room raises.
   */
  async addRoomMessage(
    this: Api,
    message: OutgoingMessage,
    options: SendingOptions = {},
  ): Promise<void> {
    if (!message.roomId) throw new Error("roomId is required")
    const { db, sending } = this
    const id = message.id ?? generateId()
    const stored = db.getById("Message", id)
    // One that is changed while it waits keeps its place.
    const time =
      sending.has(id) && stored ? stored.created.toISOString() : nextTimeIn(db, message.roomId)
    const row = {
      ...written(message, stored, time),
      id,
      creatorId: this.currentUser?.id,
    }
    if (row.state && KEPT.includes(row.state)) return db.safeSave("Message", row)

    db.safeSave("Message", { ...row, state: MessageState.SENDING })
    // What is under way already leaves with the new text.
    if (sending.has(id)) return
    sending.add(id)
    await sleep(PAUSE)
    if (!mustWait(this, db, message.roomId) && (await trySending(this, db, id, options)))
      sending.delete(id)
    else sendLater(this, db, { id, roomId: message.roomId }, options)
  }

  /**
   * What is done with a stored message once the network is there. Nothing more when its account is
   * left meanwhile: the next one may be in the same room. Fails when the message can't be sent.
   */
  handleMassageSending(
    this: Api,
    { id }: { id: string },
    options: SendingOptions = {},
  ): () => Promise<void> {
    const { db } = this
    return async () => {
      const message = readOutgoing(db, id)
      if (message?.state !== MessageState.SENDING) return
      const { attachments, isFailed, preview } = await this.handleAttachments(message)
      const isAttachment = message.type === MessageType.ATTACHMENT
      // The viewer has taken back all there was to send.
      if (isAttachment && !attachments.length && !message.content?.message) return

      const hasAttachments = isAttachment && attachments.length > 0
      const content = {
        // The viewer may have changed the text meanwhile.
        ...(db.getById("Message", id)?.content ?? message.content),
        attachments: hasAttachments ? attachments : undefined,
      }
      const type = isAttachment && !hasAttachments ? MessageType.TEXT : message.type
      if (preview && isPayPost(message.paymentRule))
        content.blurUrl = await this.updatePaidContent(preview)
      // What is uploaded stays so, whatever becomes of the next steps.
      if (hasAttachments) changeExisting(db, { id, content })
      if (!isFailed && attachments.some(({ state }) => state === AttachmentState.DRAFT))
        throw new HttpError("The service was not reached")
      if (!db.connected) return
      const topicId = await this.addTopicToMessage({ ...message, content }, options)

      const state = isFailed ? MessageState.FAILED : MessageState.PROCESSING
      const isStored = changeExisting(db, { id, type, content, state })
      if (!isStored || isFailed) return
      deleteSources(this, attachments)
      await this.addMessage({ ...message, type, content, topicId, state })
    }
  }

  /** Uploads what is not at the service yet. */
  async handleAttachments(this: Api, message: StoredMessage): Promise<PreparedAttachments> {
    const given = message.content?.attachments ?? []
    const ready = given.filter(({ state }) => !state || READY.includes(state))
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
      // They end in any order.
      attachments: [...ready, ...uploaded].sort(
        (one, other) => (one.order ?? 0) - (other.order ?? 0),
      ),
      isFailed: isHandledWithError,
      preview: blurAttachment,
    }
  }

  /** What everybody may see of a paid post. */
  async updatePaidContent(this: Api, { url, name }: MessageAttachment): Promise<string> {
    if (isVideo(url)) return BLUR_IMAGE_VIDEO_URL
    if (isFile(url)) {
      const fileName = name ?? url?.split("/").at(-1) ?? ""
      return isVideo(fileName) ? BLUR_IMAGE_VIDEO_URL : fileName
    }
    const preview = await this.uploadFile({
      file: { url, name },
      maxWidth: 50,
      quality: 0.1,
      isCache: false,
      isEncrypt: false,
    })
    return preview.url
  }

  async addTopicToMessage(
    this: Api,
    message: StoredMessage,
    { maybeCreateTopic = true, ...options }: SendingOptions = {},
  ): Promise<string | undefined> {
    const { db } = this
    const topicId = maybeCreateTopic
      ? await this.getTopicId(message, options)
      : (message.topicId ?? undefined)
    changeExisting(db, { id: message.id, topicId })
    return topicId
  }

  /** The topic that the text names, created if need be; else the message's own. */
  async getTopicId(
    this: Api,
    { content, roomId, topicId }: Pick<OutgoingMessage, "content" | "roomId" | "topicId">,
    { isAddTopicRestricted = false, hasWaited = false, topicText }: SendingOptions = {},
  ): Promise<string> {
    const name = getTopicName(topicText ?? content?.message)
    const topics = this.db.getCollection("Topic").filtered("roomId == $0", roomId).snapshot()
    const found = getTopicIdByName({ topics, name })
    // The views over a whole room have names too, but nothing can be sent there.
    const isView = found && SERVICE_TOPIC_IDS.includes(found)
    const isOwn = !name || isView || (isAddTopicRestricted && !found)
    if (isOwn) {
      if (!topicId) throw new Error("topicId required")
      return topicId
    }
    if (found && isAddTopicRestricted) return found
    const named = found ?? (await createTopic(this, roomId, name))
    const isElsewhere =
      hasWaited &&
      !(await Navigation.isCurrentRoute(["RoomChat"], (shown) => shown.roomId === roomId))
    if (!isElsewhere) await Navigation.navigate("RoomChat", { roomId, topicId: named })
    return named
  }

  /** Fails a message that is still in the expected state. False when it was in another. */
  safeFailMessage(this: Api, id: string, expected: MessageState = MessageState.SENDING): boolean {
    const { db } = this
    let isExpected = true
    db.safeSaveWithConditions("Message", { id, state: MessageState.FAILED }, (save) => {
      isExpected = db.getById("Message", id)?.state === expected
      if (isExpected) save()
    })
    return isExpected
  }

  /** A message that the viewer has deleted meanwhile stays deleted. */
  saveFailedMessage(this: Api, id: string): void {
    changeExisting(this.db, { id, state: MessageState.FAILED })
  }
}

type PreparedAttachments = {
  attachments: MessageAttachment[]
  /** Some of them could not be uploaded. */
  isFailed: boolean
  /** A local file from which the locked preview of a paid post is made. */
  preview?: MessageAttachment
}

const KEPT: readonly MessageState[] = [
  MessageState.DRAFT,
  MessageState.FAILED,
  MessageState.SENDING,
]
const READY: readonly AttachmentState[] = [AttachmentState.NEW, AttachmentState.UPLOADED]
const TO_UPLOAD: readonly AttachmentState[] = [AttachmentState.DRAFT, AttachmentState.FAILED]

/** What a message sent again was to cost stays as it was. */
const written = (message: OutgoingMessage, stored: Message | undefined, now: string) => {
  const row = cast(MessageDatabaseJSONSchema, message, { context: { isLocal: true } })
  return {
    ...row,
    roomId: message.roomId,
    created: message.created ?? now,
    modified: now,
    viewCost: stored?.viewCost ?? row.viewCost,
    currency: stored?.currency ?? row.currency,
    paymentRule: stored?.paymentRule ?? row.paymentRule,
    // Nobody has unread messages of their own.
    read: true,
  }
}

/** Each message stands below those that were there when it was written. */
const nextTimeIn = (db: DatabaseClient, roomId: string): string => {
  const now = getServiceTime().getTime()
  const newest = db.getById("Room", roomId)?.lastMessage?.created.getTime() ?? 0
  const earliest = Math.max(newest, latest) + 1
  // Only a small step: until the service has answered, the time may be hours ahead.
  latest = earliest - now < 1000 ? Math.max(now, earliest) : now
  return new Date(latest).toISOString()
}
/** That of the message written last. */
let latest = 0

const createTopic = async (api: Api, roomId: string, name: string): Promise<string> => {
  const { data: topic } = await api.addTopic({ roomId, name })
  if (!topic) throw new Error("Can't create new topic from value")
  return topic.id
}
