import { type ISchema, mixed, number, type ObjectShape, string } from "yup"
import {
  isPaymentMessage,
  isPayPost,
  isSubscriptionMessage,
  MAX_LENGTH_PREVIEW_MESSAGE,
  MAX_MESSAGE_CONTENT_LENGTH,
  MessageType,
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
    const renames = { ...shape?.renames, messageDeepLink: "deepLink" }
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

interface Shape {
  fields: ObjectShape
  renames?: Record<string, string>
}

/**
 * Returns the fields of the content for a type of message. For types without a definition, the
 * content is kept unchanged.
 */
const shapeOf = (type?: MessageType, rule?: PaymentRule): Shape | undefined => {
  if (isPaymentMessage(type)) return payment
  if (isSubscriptionMessage(type)) return subscription
  switch (type) {
    case MessageType.TEXT:
    case MessageType.ATTACHMENT:
      return { fields: textFields(type, isPayPost(rule)) }
    case MessageType.VOICE:
      return { fields: { url: LinkJSONSchema, original: OriginalMessageJsonSchema } }
    case MessageType.VERIFICATION_FINISHED:
      return { fields: { accountId: string(), accountName: ChosenNameJSONSchema } }
    case MessageType.INVITATION:
      return { fields: invitationFields, renames: invitationRenames }
    case MessageType.SHOP_PRODUCT:
      return { fields: { productId: IdJsonSchema, original: OriginalMessageJsonSchema } }
    case MessageType.BUY_PRODUCT:
      return order
    case MessageType.APPOINTMENT:
      return { fields: { appointmentId: IdJsonSchema, chainId: string() } }
    case MessageType.APPOINTMENT_REMINDER:
      return { fields: { appointmentId: IdJsonSchema, startTime: string() } }
  }
}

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

const textFields = (type: MessageType, isPaid: boolean) => {
  const isText = type === MessageType.TEXT
  const preview = string().max(MAX_LENGTH_PREVIEW_MESSAGE)
  const message = string()
    .min(isText ? 1 : 0)
    .max(MAX_MESSAGE_CONTENT_LENGTH)
  return {
    preview: isPaid && isText ? preview.required() : preview,
    blurUrl: isPaid && !isText ? string().required() : string(),
    message: isText && !isPaid ? message.required() : message,
    attachments: compactList(MessageAttachmentJSONSchema),
    original: OriginalMessageJsonSchema,
  }
}
