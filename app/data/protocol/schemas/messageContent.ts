/*
 * Chooses how the content of a message is cast, depending on the `type` and `paymentRule` beside
 * it. Sent and stored content both ask `shapeOf` for the fields and renames of the type. If there
 * is a shape, it becomes a record whose attachments get the room of the message and lose their
 * local fields. Without a shape, sent content is accepted as it is, while stored content still has
 * the values checked that screens show.
 */
import { type ISchema, mixed, number, type ObjectShape, string } from "yup"
import {
  isPaymentMessage,
  isPayPost,
  isSubscriptionMessage,
  lookUp,
  MAX_LENGTH_PREVIEW_MESSAGE,
  MAX_MESSAGE_CONTENT_LENGTH,
  type MessageType,
  type OtherMessageType,
  type PaymentRule,
  RoomType,
} from "@/foundation"
import type { MessageContent } from "../database/records/MessageContent"
import { chosenBy, compactList, memberOf, record } from "./caster"
import { CurrencyJSONSchema } from "./commerce"
import { invitationFields, invitationRenames } from "./invitations"
import { forgetLocal, MessageAttachmentJSONSchema, placeAttachments } from "./messageAttachments"
import {
  ChosenNameJSONSchema,
  DateISO8601JSONSchema,
  IdJsonSchema,
  LinkJSONSchema,
  MaybeLinkJSONSchema,
} from "./shared"
import { IntervalJSONSchema } from "./subscriptions"

/** The message that is quoted or forwarded. Absent in other messages. */
export const OriginalMessageJsonSchema = record({
  id: IdJsonSchema,
  uuid: IdJsonSchema,
  roomId: IdJsonSchema,
  topicId: IdJsonSchema,
})
  .optional()
  .default(undefined)

type ContentSchema = ISchema<MessageContent | undefined>

/** The content of a message in the format of the service. */
export const sentContent = chosenBy(
  ["type", "paymentRule"],
  (type?: MessageType, rule?: PaymentRule) => {
    const shape = shapeOf(type, rule)
    return (
      shape
        ? record(shape.fields, shape.renames)
            .transform(placeAttachments)
            .transform(forgetLocal)
            .required()
        : mixed()
    ) as ContentSchema
  },
)

/** The content of a message as it is stored. */
export const storedContent = chosenBy(
  ["type", "paymentRule"],
  (type?: MessageType, rule?: PaymentRule) => {
    const shape = shapeOf(type, rule)
    // Spreading an undefined shape adds nothing, so `messageDeepLink` becomes `deepLink` for types
    // without a shape, too.
    const renames = { ...shape?.renames, messageDeepLink: "deepLink" }
    // For types without a shape, `unknown()` keeps the fields that `otherFields` doesn't list, and
    // `default(undefined)` leaves absent content undefined instead of creating an object from the
    // fields.
    return (shape
      ? record({ ...shape.fields, deepLink: MaybeLinkJSONSchema }, renames)
          .transform(placeAttachments)
          .transform(forgetLocal)
          .required()
      : record(otherFields, renames)
          .transform(forgetLocal)
          .unknown()
          .default(undefined)) as unknown as ContentSchema
  },
)

/**
 * The content of all other types is kept unchanged. Only these values, which screens show, must be of
 * the right kind.
 */
const otherFields = {
  message: string(),
  preview: string(),
  attachments: compactList(MessageAttachmentJSONSchema),
  name: ChosenNameJSONSchema,
  roomName: ChosenNameJSONSchema,
  senderName: ChosenNameJSONSchema,
  emoji: string(),
  code: string(),
  deepLink: MaybeLinkJSONSchema,
}

/**
 * `renames` maps a received key to the key in `fields`. It is left out where the keys already
 * agree.
 */
interface Shape {
  fields: ObjectShape
  renames?: Record<string, string>
}

/** Returns the fields of the content for a type of message. */
const shapeOf = (type?: MessageType, rule?: PaymentRule): Shape | undefined => {
  // Payments and subscriptions are handled first because `SHAPES` is only typed for the other
  // types and has no entries for them.
  if (isPaymentMessage(type)) return payment
  if (isSubscriptionMessage(type)) return subscription
  // An entry that is undefined ends here as undefined, which makes the callers use their fallback.
  // Only the entries for `TEXT` and `ATTACHMENT` use the argument.
  return lookUp(SHAPES, type)?.(isPayPost(rule))
}

/**
 * `receiptUrl` and `dashboardUrl` both end up in `url`, and `{ amountUsd: 5 }` becomes `{ amount:
 * 5 }`. Amounts have to be above zero if they are present.
 */
const payment: Shape = {
  fields: {
    url: LinkJSONSchema,
    currency: CurrencyJSONSchema,
    roomName: ChosenNameJSONSchema,
    roomType: memberOf(RoomType),
    amount: number().positive(),
    amountMbtc: number().positive(),
    senderId: string(),
    refereeId: string(),
    openerId: string(),
    creatorId: string(),
    openerName: ChosenNameJSONSchema,
    deepLink: MaybeLinkJSONSchema,
  },
  renames: {
    receiptUrl: "url",
    amountUsd: "amount",
    dashboardUrl: "url",
    authorName: "openerName",
  },
}

/**
 * One shape serves all subscription messages, so its plain texts and numbers are optional. Unlike
 * in payments, an amount of 0 is valid.
 */
const subscription: Shape = {
  fields: {
    url: MaybeLinkJSONSchema,
    subId: string(),
    roomId: string(),
    subscriberId: string(),
    planName: ChosenNameJSONSchema,
    roomName: ChosenNameJSONSchema,
    roomType: memberOf(RoomType),
    endDate: DateISO8601JSONSchema,
    trialDateEnd: DateISO8601JSONSchema,
    subscriptionStartingDate: DateISO8601JSONSchema,
    amount: number(),
    currency: CurrencyJSONSchema,
    oldCurrency: CurrencyJSONSchema,
    newCurrency: CurrencyJSONSchema,
    planInterval: IntervalJSONSchema,
    oldPlanInterval: IntervalJSONSchema,
    newPlanInterval: IntervalJSONSchema,
    planIntervalCount: number(),
    oldPlanIntervalCount: number(),
    newPlanIntervalCount: number(),
    oldPrice: number(),
    newPrice: number(),
    oldPlanName: ChosenNameJSONSchema,
    newPlanName: ChosenNameJSONSchema,
  },
  renames: { invoiceUrl: "url" },
}

/**
 * The address, `email` and `phone` are optional texts without a check of their format.
 */
const order: Shape = {
  fields: {
    url: LinkJSONSchema,
    amount: number().positive(),
    quantity: number().positive(),
    senderId: IdJsonSchema,
    ownerId: IdJsonSchema,
    messageUUID: IdJsonSchema,
    roomId: IdJsonSchema,
    productId: IdJsonSchema,
    streetAddress: string(),
    currency: CurrencyJSONSchema,
    apartment: string(),
    country: string(),
    city: string(),
    state: string(),
    email: string(),
    phone: string(),
    zipCode: string(),
  },
  renames: {
    totalAmount: "amount",
    dashboardUrl: "url",
    customerId: "senderId",
    productOwnerId: "ownerId",
    messageUuid: "messageUUID",
  },
}

const textFields = (isText: boolean, isPaid: boolean) => {
  const preview = string().max(MAX_LENGTH_PREVIEW_MESSAGE)
  // `min` skips an absent message but rejects an empty one. This matters for paid texts, whose
  // message may be absent but not "". Attachments may have an empty message.
  const message = string()
    .min(isText ? 1 : 0)
    .max(MAX_MESSAGE_CONTENT_LENGTH)
  // What is required depends on both flags: a free text needs `message`, a paid text needs
  // `preview`, and a paid attachment needs `blurUrl`. A free attachment requires none of these
  // three.
  return {
    preview: isPaid && isText ? preview.required() : preview,
    blurUrl: isPaid && !isText ? string().required() : string(),
    message: isText && !isPaid ? message.required() : message,
    attachments: compactList(MessageAttachmentJSONSchema),
    original: OriginalMessageJsonSchema,
  }
}

/** Undefined if the content is kept unchanged. `isPaid` tells whether readers have to pay. */
const SHAPES: Record<OtherMessageType, ((isPaid: boolean) => Shape) | undefined> = {
  TEXT: (isPaid) => ({ fields: textFields(true, isPaid) }),
  ATTACHMENT: (isPaid) => ({ fields: textFields(false, isPaid) }),
  // The recording is in `url` of the content itself, not in `attachments`. `forgetLocal` therefore
  // handles this `url` separately and clears it if it is a local file, unless `isLocal` is set.
  VOICE: () => ({ fields: { url: LinkJSONSchema, original: OriginalMessageJsonSchema } }),
  SHOP_PRODUCT: () => ({
    fields: { productId: IdJsonSchema, original: OriginalMessageJsonSchema },
  }),
  BUY_PRODUCT: () => order,
  // The refs in these fields are resolved within the content, so `room.id` means the room in the
  // invitation, not the room of the message.
  INVITATION: () => ({ fields: invitationFields, renames: invitationRenames }),
  APPOINTMENT: () => ({ fields: { appointmentId: IdJsonSchema, chainId: string() } }),
  APPOINTMENT_REMINDER: () => ({ fields: { appointmentId: IdJsonSchema, startTime: string() } }),
  VERIFICATION_FINISHED: () => ({
    fields: { accountId: string(), accountName: ChosenNameJSONSchema },
  }),
  VERIFICATION: undefined,
  EMAIL_VERIFICATION: undefined,
  REACTION_NOTIFICATION: undefined,
  PRODUCT_CHANGED: undefined,
  PAYABLE_CONTENT: undefined,
  ROOM_CREATED: undefined,
  USER_JOINED: undefined,
  USER_LEFT: undefined,
  TOPIC_CREATED: undefined,
  TOPIC_CHANGED: undefined,
  TOPIC_DELETED: undefined,
  TOPIC_RESTORED: undefined,
  TOPIC_NOTIFICATION: undefined,
  MESSAGE_MOVED: undefined,
}
