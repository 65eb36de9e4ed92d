import type {
  FrameHead,
  Message,
  MovedMessages,
  PaymentStatistic,
  RecordValues,
  RemovedMessages,
  Room,
  SocketFrame,
  Topic,
} from "@/data/protocol"
import {
  ANDROID_CHANNEL_TYPES,
  EventType,
  getMessageIdFromUUID,
  MessageState,
  notification,
  SendingFailure,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"
import { failRefused } from "../sending/failMessage"
import { oneAtATime } from "../synchronisation/oneAtATime"
import { followReading } from "../synchronisation/otherTopics"
import { fetchTopics } from "../topics/fetchTopics"
import { clearPins } from "./deleteMessages"
import { describeMessageNotification } from "./describeMessageNotification"
import { forgetLastMessages, noteActivity, receiveMessage } from "./receiveMessage"
import { isGone } from "./situations"
import { storeReceived, storeRemoval } from "./storeReceived"
import { takeBackNotification } from "./takeBackNotification"
import type { MessageNotice, ReceivedMessage } from "./types"

/** Applies the events about messages that the service sends over the websocket. */
export class MessageEvents {
  /** A message is new or has changed. */
  updateMessageFromEvent(this: Api, message: ReceivedMessage, frame: FrameHead): Promise<void> {
    const receiving = receiveMessage(this, message, frame)
    // It is stored by now, and the viewer may have read it on another device.
    followReading(this, message.roomId)
    return receiving
  }

  async updateMessagesFromEvent(
    this: Api,
    { state, messageUuids: removed }: RemovedMessages,
  ): Promise<void> {
    const { db } = this
    // Another message can have the same id, see `isSame`.
    const messageUuids = removed.filter((uuid) => {
      const known = db.getById("Message", getMessageIdFromUUID(uuid))?.uuid
      return !known || known === uuid
    })
    const ids = messageUuids.map(getMessageIdFromUUID)
    const comments = ids.flatMap((id) => {
      const message = db.getById("Message", id)
      return message?.isComment && !isGone(message.state) ? [message] : []
    })
    db.safeBulkSave(() => {
      storeRemoval(db, messageUuids, state)
      // The device may not have the message before.
      for (const { id } of forgetLastMessages(db, ids))
        this.syncRoom({ id }).catch(ignoreUnreachable("fetch a room's last message"))
    })
    const now = new Date().toISOString()
    for (const comment of comments) {
      const [room, topic] = [
        db.getById("Room", comment.roomId),
        db.getById("Topic", comment.topicId ?? ""),
      ]
      await this.handleComments(topic, comment, room, now)
    }
  }

  /** The new topic gets copies of the messages. The originals are marked as moved. */
  moveMessagesFromEvent(this: Api, { movedFrom, movedTo }: MovedMessages): void {
    const { db } = this
    const [first] = movedFrom
    if (!first && !movedTo.length) return
    const movedIds = movedFrom.map(({ id }) => id)
    const movedUuids = movedFrom.map(({ uuid }) => uuid)
    db.safeBulkSave(() => {
      storeReceived(db, [...movedFrom, ...movedTo])
      forgetLastMessages(db, movedIds)
      for (const { id } of movedTo) noteActivity(db, id)
    })
    clearPins(db, movedUuids)
    if (!first?.isComment) return
    const topic = db.getById("Topic", first.topicId ?? "")
    const now = new Date().toISOString()
    for (const message of movedFrom) this.updateCommentsCount(topic, message, first.roomId, now)
  }

  /** Counts a new or removed comment. Returns the topic that contains the comments. */
  async handleComments(
    this: Api,
    topic: Topic | undefined,
    message: Comment,
    room: Room | undefined,
    time: string,
  ): Promise<Topic | undefined> {
    const thread = topic ?? (await fetchTopic(this, message))
    this.handleCommentEvent(thread, room ?? {}, time, message)
    return thread
  }

  handleCommentEvent(
    this: Api,
    topic: Topic | undefined,
    room: { id?: string },
    time: string,
    message: Comment,
  ): void {
    this.updateCommentsCount(topic, message, room.id, time)
  }

  updateCommentsCount(
    this: Api,
    topic: Topic | undefined,
    { state, roomId }: Comment,
    givenRoomId: string | undefined,
    time: string,
  ): void {
    const uuid = topic?.pinnedMessage
    if (!uuid) return
    const { db } = this
    const commented = db.getById("Message", getMessageIdFromUUID(uuid))
    if (commented && commented.roomId !== topic.roomId) return
    // While a chat is open, events and answers with the numbers can cross. Other chats fetch the numbers
    // when they open.
    if (this.shownChat?.roomId === topic.roomId) {
      const uuids = [uuid]
      const count = () => this.syncCommentsCount({ roomId: topic.roomId, uuids })
      oneAtATime(db, `comments on ${uuid}`, count).catch(ignoreUnreachable("count the comments"))
      return
    }
    const known = db.getById("CommentsCount", uuid)?.count ?? 0
    const step = isGone(state) ? -1 : Number(state === MessageState.NEW)
    db.safeSave("CommentsCount", {
      uuid,
      roomId: givenRoomId ?? roomId,
      count: Math.max(known + step, 0),
      modified: time,
    })
  }

  updateMessagesViewsFromEvent(
    this: Api,
    statistics: readonly { uuid: string; views?: number }[],
    { event, requestId = "" }: FrameHead,
  ): void {
    if (event !== EventType.MESSAGES_VIEWS_RESPONSE) return
    if (!statistics.length) return
    const [roomId = ""] = requestId.split("|")
    this.db.safeSave(
      "MessageStatistic",
      statistics.map((statistic) => ({ ...statistic, roomId })),
    )
  }

  updateMessagePaymentStatisticFromEvent(this: Api, statistics: readonly PaymentStatistic[]): void {
    const { db, shownChat } = this
    const records = statistics.map((statistic) => {
      const uuid = statistic.messageUuid
      const message = db.getById("Message", getMessageIdFromUUID(uuid))
      // The service now sends the content that was paid for.
      if (message) {
        const { roomId, topicId } = message
        this.syncMessage({ uuid, roomId, topicId }).catch(
          ignoreUnreachable("fetch a message that was paid for"),
        )
      }
      return {
        uuid,
        roomId: message?.roomId ?? shownChat?.roomId ?? "",
        paymentAmount: statistic.totalAmount || statistic.totalUsd,
        paymentMbtc: statistic.totalMbtc,
        paymentCount: statistic.totalElements,
        myAmount: statistic.myUsdAmount,
        myMbtcAmount: statistic.myMbtcAmount,
        donatedAmount: statistic.donatedAmount,
        isDonated: statistic.isDonated || statistic.isGotGift,
      }
    })
    if (records.length) db.safeSave("MessageStatistic", records)
  }

  /** The service has refused a request. If that was a message, it is marked as failed. */
  checkMessageErrorFromEvent(
    this: Api,
    { message }: { message?: string | null },
    { requestId }: FrameHead,
  ): void {
    if (requestId) failRefused(this, this.db, requestId, message || SendingFailure.NO_ANSWER)
    const areCommentsDisabled = message === "Comments are disabled"
    if (areCommentsDisabled) this.emitter.emit("onBackgroundFailure", { code: "commentsDisabled" })
  }

  /** The notification stays until the message is read or deleted. */
  async showMessageNotification(this: Api, notice: MessageNotice): Promise<void> {
    const { room, topic, member, payload } = notice
    if (!room || !member) return
    const { id, uuid, roomId, topicId, type, isComment, content } = payload.data
    const { appointmentId } = content ?? {}
    const { db } = this
    await Notificator.create({
      ...describeMessageNotification({ room, topic, member, payload }, this.currentUser?.id),
      // A push message about it has the same id, so that only one of them stays.
      id,
      icon: member.avatar ?? undefined,
      channel: ANDROID_CHANNEL_TYPES.message,
      // The browser stores it unencrypted, so it only says where the notification leads.
      data: {
        event: payload.event,
        data: { id, uuid, roomId, topicId, type, isComment, content: { appointmentId } },
      },
    })
    const message = db.getById("Message", id)
    if (message) takeBackNotification(message)
  }

  /** No screen uses this. */
  showVerificationCodeNotification(
    this: Api,
    frame: SocketFrame<Pick<ReceivedMessage, "content"> | undefined>,
  ): void {
    const code = frame.data?.content?.code
    if (!code) return
    Notificator.create({
      title: notification.verificationCodeTitle(),
      body: notification.verificationCodeMessage({ code }),
      channel: ANDROID_CHANNEL_TYPES.message,
      data: frame,
    })
  }
}

type Comment = Pick<RecordValues<Message>, "state" | "roomId" | "topicId">

const fetchTopic = async (api: Api, { roomId, topicId }: Comment): Promise<Topic | undefined> => {
  if (!roomId || !topicId) return undefined
  const { db } = api
  await fetchTopics(api, { roomId, topicId }).catch(
    ignoreUnreachable("fetch the topic of a comment"),
  )
  return db.getById("Topic", topicId)
}
