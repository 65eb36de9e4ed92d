/** Schemas for the data of websocket frames that don't carry a whole record. */

import { boolean, type InferType, number, string } from "yup"
import {
  type AppointmentStatus,
  Currency,
  MessageState,
  PaymentRule,
  ProductState,
} from "@/foundation"
import { memberOf, record } from "./caster"
import { PicturesJSONSchema } from "./commerce"
import { MessageDatabaseJSONSchema } from "./messages"
import { receivedList } from "./receivedList"
import { IdJsonSchema, IdsJsonSchema } from "./shared"

export const RemovedMessagesJSONSchema = record({
  state: memberOf(MessageState).required(),
  messageUuids: IdsJsonSchema.default([]),
})
export type RemovedMessages = InferType<typeof RemovedMessagesJSONSchema>

export const MovedMessagesJSONSchema = record({
  /** The messages in the old topic, now marked as moved. */
  movedFrom: receivedList(MessageDatabaseJSONSchema).default([]),
  /** Their copies in the new topic. */
  movedTo: receivedList(MessageDatabaseJSONSchema).default([]),
})
export type MovedMessages = InferType<typeof MovedMessagesJSONSchema>

export const MessagesViewsJSONSchema = receivedList(record({ uuid: IdJsonSchema, views: number() }))

export const PaymentStatisticsJSONSchema = receivedList(
  record({
    messageUuid: IdJsonSchema,
    totalAmount: number(),
    totalUsd: number(),
    totalMbtc: number(),
    totalElements: number(),
    myUsdAmount: number(),
    myMbtcAmount: number(),
    donatedAmount: number(),
    isDonated: boolean(),
    isGotGift: boolean(),
  }),
)
export type PaymentStatistic = NonNullable<InferType<typeof PaymentStatisticsJSONSchema>>[number]

/** The service's answer to a frame that the client has sent. */
export const ReceiptJSONSchema = record({ status: string(), message: string() })

/** Fields that are absent and have no default keep their stored values. */
export const RoomEventJSONSchema = record({
  id: string(),
  creatorId: string(),
  isTopicCreationRestricted: boolean(),
  admins: IdsJsonSchema,
  members: IdsJsonSchema,
  assistants: IdsJsonSchema.default([]),
  banned: IdsJsonSchema.default([]),
  subscribers: IdsJsonSchema.default([]),
  paymentRule: memberOf(PaymentRule).default(PaymentRule.FREE),
  isFree: boolean().default(true),
  donationsOn: boolean(),
  donationMessage: string(),
  paidLikesOn: boolean(),
  commentsOn: boolean(),
})
export type RoomEvent = InferType<typeof RoomEventJSONSchema>

/** What has changed in a product of a shop, or in a red envelope. */
export const ProductEventJSONSchema = record({
  id: IdJsonSchema,
  attachments: PicturesJSONSchema,
  name: string(),
  description: string(),
  price: number(),
  currency: memberOf(Currency),
  taxCode: string(),
  taxFeePct: number(),
  quantity: number().nullable(),
  /** The product never sells out, whatever the quantity says. */
  isInfinite: boolean(),
  shippingPrice: number().nullable(),
  shippingDescription: string().nullable(),
  /** Only red envelopes have a cover and a state here. */
  cover: number(),
  state: memberOf(ProductState),
})
export type ProductEvent = InferType<typeof ProductEventJSONSchema>

export const AppointmentResponseJSONSchema = record({
  inviteId: IdJsonSchema,
  response: string<AppointmentStatus>(),
  /** The response also applies to the later appointments of this chain. */
  chainId: string(),
})

export const AppointmentPaymentJSONSchema = record({
  appointmentInviteId: IdJsonSchema,
  appointmentId: IdJsonSchema,
})

export const AppointmentDeletionJSONSchema = record({ id: IdJsonSchema, chainId: string() })
