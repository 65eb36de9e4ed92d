import {
  isPaymentMessage,
  isSubscriptionMessage,
  MessageState,
  type OtherMessageType,
  RoomType,
} from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** Chooses the row for a message. Returns undefined if the message isn't shown. */
export const chooseRow = ({ type, state, roomType }: RowChoice): RowName | undefined => {
  // In other rooms, a row says that the message was deleted.
  if (state === MessageState.REMOVED && roomType === RoomType.CHANNEL) return undefined
  if (isPaymentMessage(type) || isSubscriptionMessage(type)) return "notice"
  return Object.hasOwn(ROWS, type) ? ROWS[type] : "userMessage"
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

/** Undefined for messages that aren't shown. */
const ROWS = {
  TEXT: "userMessage",
  ATTACHMENT: "userMessage",
  VOICE: "userMessage",
  SHOP_PRODUCT: "userMessage",
  PRODUCT_CHANGED: "userMessage",
  PAYABLE_CONTENT: "userMessage",
  INVITATION: "userMessage",
  TOPIC_NOTIFICATION: "userMessage",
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
} as const satisfies Record<OtherMessageType, RowName | undefined>

/**
 * The types that this row shows, for the tables of its texts. A type without a line above is among
 * them, so that the compiler asks for its texts, too.
 */
export type ShownBy<Row extends RowName> = Exclude<OtherMessageType, NotShownBy<Row>>

type NotShownBy<Row extends RowName> = {
  [Type in keyof typeof ROWS]: (typeof ROWS)[Type] extends Row ? never : Type
}[keyof typeof ROWS]
