import {
  isPaymentMessage,
  isSubscriptionMessage,
  MessageState,
  type MessageType,
  RoomType,
} from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** Chooses the row for a message. Returns undefined if the message isn't shown. */
export const chooseRow = ({ type, state, roomType }: RowChoice): RowName | undefined => {
  // In other rooms, a row says that the message was deleted.
  if (state === MessageState.REMOVED && roomType === RoomType.CHANNEL) return undefined
  if (isPaymentMessage(type) || isSubscriptionMessage(type)) return "notice"
  return Object.hasOwn(SPECIAL, type) ? SPECIAL[type] : "userMessage"
}

type RowChoice = Pick<VerticalListItemProps, "type" | "state" | "roomType">

export type RowName =
  | "userMessage"
  | "notice"
  | "order"
  | "appointment"
  | "member"
  | "topicCreated"
  | "topicDeleted"
  | "topicRestored"
  | "emailVerification"

const SPECIAL: { [Type in MessageType]?: RowName | undefined } = {
  ROOM_CREATED: "member",
  USER_JOINED: "member",
  USER_LEFT: "member",
  TOPIC_CREATED: "topicCreated",
  TOPIC_DELETED: "topicDeleted",
  TOPIC_RESTORED: "topicRestored",
  EMAIL_VERIFICATION: "emailVerification",
  VERIFICATION: "notice",
  VERIFICATION_FINISHED: "notice",
  REACTION_NOTIFICATION: "notice",
  BUY_PRODUCT: "order",
  APPOINTMENT: "appointment",
  APPOINTMENT_REMINDER: undefined,
  TOPIC_CHANGED: undefined,
  MESSAGE_MOVED: undefined,
}
