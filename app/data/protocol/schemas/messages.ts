import { boolean, mixed, number, ref, string } from "yup"
import { EventType, MessageState, MessageType, PaymentRule } from "@/foundation"
import { chosenBy, compactList, memberOf, record } from "./caster"
import { CurrencyJSONSchema } from "./commerce"
import { sentContent, storedContent } from "./messageContent"
import { receivedList } from "./receivedList"
import {
  DateISO8601JSONSchema,
  entityWithCreatorFields,
  IdJsonSchema,
  IdsJsonSchema,
} from "./shared"

/**
 * Paths of local files are removed, because other users could choose them. To keep them for
 * messages written on this device, set `isLocal` in the context.
 */
export const MessageDatabaseJSONSchema = record(
  {
    ...entityWithCreatorFields,
    uuid: IdJsonSchema,
    state: memberOf(MessageState).required(),
    type: memberOf(MessageType).required(),
    roomId: IdJsonSchema,
    topicId: string(),
    paymentRule: memberOf(PaymentRule).required(),
    content: storedContent,
    /** Ids of the mentioned users. */
    mentions: IdsJsonSchema,
    /** Reactions are stored as separate records. */
    reactions: mixed().strip(),
    read: boolean(),
    currency: CurrencyJSONSchema,
    isComment: boolean(),
    commentsEnabled: boolean().default(true),
    /** The price of a paid post. */
    viewCost: number(),
    originalId: ref<string | undefined>("content.original.id"),
  },
  { isRead: "read" },
)

export const MessagesDatabaseJSONSchema = record({
  content: receivedList(MessageDatabaseJSONSchema),
})

/** Ids of the users who have viewed a message. */
export const MessageViewersDatabaseJSONSchema = IdsJsonSchema

export const MessageServerJSONSchema = record({
  id: IdJsonSchema,
  uuid: IdJsonSchema.nullable(),
  created: DateISO8601JSONSchema.required(),
  modified: DateISO8601JSONSchema.required(),
  type: chosenBy(["$isCreated"], (isCreated?: boolean) =>
    isCreated ? memberOf(MessageType).required() : memberOf(MessageType),
  ),
  roomId: IdJsonSchema,
  paymentRule: memberOf(PaymentRule).required(),
  content: sentContent,
  isComment: boolean(),
  commentsEnabled: boolean().default(true),
  currency: CurrencyJSONSchema,
  viewCost: number(),
  topicId: string(),
  mentions: IdsJsonSchema,
})

/** Tells the service that a message has arrived or was read. */
export const ConfirmMessageServerJSONSchema = record(
  {
    sourceEvent: memberOf(EventType).required(),
    sourceId: IdJsonSchema,
    isRead: boolean(),
    reedRoomId: string(),
    reedTopicId: string(),
    backgroundMode: boolean().default(false),
  },
  { read: "isRead", roomId: "reedRoomId", topicId: "reedTopicId" },
)

export const MessagesViewsServerJSONSchema = record({
  roomId: IdJsonSchema,
  uuid: string(),
  limit: number().positive(),
})

export const MessagesMoveServerJSONSchema = record({
  roomId: IdJsonSchema,
  newTopicId: IdJsonSchema,
  oldTopicId: IdJsonSchema,
  messageUuids: compactList(IdJsonSchema),
})

export const CommentCountsDatabaseJSONSchema = record({
  /** The uuid of the commented message. */
  uuid: IdJsonSchema,
  roomId: IdJsonSchema,
  count: number().required(),
})

export const CommentCountsJSONSchema = receivedList(CommentCountsDatabaseJSONSchema)
