/*
 * Decides whether an incoming message leads to a notification, and whom it names. The message type
 * selects a pair of values: when to announce, and which user the message is about. That user is
 * read from the database or fetched if absent, and both the decision and the notification depend
 * on the result. Without such a user nothing is shown.
 */
import type { FrameHead, User } from "@/data/protocol"
import {
  isPaymentMessage,
  isSubscriptionMessage,
  lookUp,
  type MessageType,
  type OtherMessageType,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { getAppState } from "@/platform/appState"
import type { Api } from "../Api"
import type { ReceivedMessage } from "./types"

/** Shows a notification of a new message that isn't on the screen, unless the viewer has muted it. */
export const announceMessage = async (
  api: Api,
  message: ReceivedMessage,
  frame: FrameHead,
): Promise<void> => {
  const { db } = api
  const room = db.getById("Room", message.roomId)
  const topic = db.getById("Topic", message.topicId ?? "")
  // This comes before the type is looked at, so a muted room or topic silences payment messages
  // too. "always" in the table only overrides a muted member and the `isWanted` condition.
  if (room?.muted || topic?.muted || topic?.unfollowed) return
  // Comments are only announced while the client is open.
  const isWanted = !message.isComment || getAppState() === "active"
  const member = await findMember(api, concernedMember(message))
  // Finding the member can wait for a request, and the database may have been disconnected by
  // then.
  if (!member || !db.connected) return
  if (isAnnounced(message.type, { member, viewerId: api.currentUser?.id, isWanted })) {
    api.showMessageNotification({ room, topic, member, payload: { ...frame, data: message } })
  }
}

/** Messages about payments and account safety are always announced, others unless muted. */
export const isAnnounced = (
  type: MessageType,
  {
    member,
    viewerId,
    isWanted,
  }: { member: Pick<User, "id" | "muted">; viewerId?: string; isWanted: boolean },
): boolean => {
  switch (describeAnnouncement(type)[0]) {
    case "always":
      return true
    case "toOthers":
      // With BUY_PRODUCT the member is the payer, so buyers get no notification of their own
      // purchase.
      return member.id !== viewerId
    case "unlessMuted":
      return isWanted && !member.muted
    case "never":
      return false
  }
}

/** Returns the id of the user whom the notification names. */
export const concernedMember = ({
  type,
  content = {},
  creatorId,
}: Pick<ReceivedMessage, "type" | "content" | "creatorId">): string | undefined => {
  switch (describeAnnouncement(type)[1]) {
    case "payer":
      // The first id that is neither missing nor empty wins: with an empty `senderId` and
      // `refereeId` "u7", the result is "u7".
      return content.senderId || content.refereeId || content.openerId || content.creatorId
    case "account":
      return content.accountId
    case "author":
      return creatorId
  }
}

type Announcement = readonly [
  when: "always" | "toOthers" | "unlessMuted" | "never",
  about: "author" | "payer" | "account",
]

/** Payment messages are sent by the service, but are about the user who paid. */
const describeAnnouncement = (type: MessageType): Announcement => {
  if (isPaymentMessage(type)) return ["always", "payer"]
  if (isSubscriptionMessage(type)) return ["always", "author"]
  // A type for which the table gives nothing is treated like an ordinary text message.
  return lookUp(ANNOUNCEMENTS, type) ?? ["unlessMuted", "author"]
}

/**
 * The `Record` type makes compilation fail if a type in `OtherMessageType` has no entry here.
 */
const ANNOUNCEMENTS: Record<OtherMessageType, Announcement> = {
  TEXT: ["unlessMuted", "author"],
  ATTACHMENT: ["unlessMuted", "author"],
  VOICE: ["unlessMuted", "author"],
  SHOP_PRODUCT: ["unlessMuted", "author"],
  PRODUCT_CHANGED: ["unlessMuted", "author"],
  BUY_PRODUCT: ["toOthers", "payer"],
  APPOINTMENT: ["unlessMuted", "author"],
  APPOINTMENT_REMINDER: ["always", "author"],
  VERIFICATION: ["always", "author"],
  VERIFICATION_FINISHED: ["always", "account"],
  EMAIL_VERIFICATION: ["always", "author"],
  REACTION_NOTIFICATION: ["never", "author"],
  USER_JOINED: ["never", "author"],
  USER_LEFT: ["never", "author"],
  INVITATION: ["never", "author"],
  ROOM_CREATED: ["never", "author"],
  TOPIC_CREATED: ["never", "author"],
  TOPIC_CHANGED: ["never", "author"],
  TOPIC_DELETED: ["never", "author"],
  TOPIC_RESTORED: ["never", "author"],
  TOPIC_NOTIFICATION: ["never", "author"],
  PAYABLE_CONTENT: ["never", "author"],
  MESSAGE_MOVED: ["never", "author"],
}

const findMember = async (api: Api, id?: string): Promise<User | undefined> => {
  if (!id) return undefined
  const { db } = api
  const [stored, fetch] = api.getUser({ id })
  if (stored || !fetch) return stored
  await fetch().catch(ignoreUnreachable("fetch the sender of a message"))
  // The answer of the request isn't used directly. If the user still isn't stored, this gives
  // undefined and the message isn't announced.
  return db.getById("User", id)
}
