/*
 * Checks and shapes chat topics in both directions. Topics from the service are cast to the stored
 * form, where absent flags become false. Topics for the service are cast to a smaller form, which
 * `SocketClient.addTopic` puts in its frame.
 */
import { boolean, mixed, string } from "yup"
import { TopicType, topicState } from "@/foundation"
import { memberOf, record } from "./caster"
import { receivedList } from "./receivedList"
import {
  ChosenNameJSONSchema,
  DateISO8601JSONSchema,
  entityWithCreatorFields,
  IdJsonSchema,
  uuidOfMessage,
} from "./shared"

export const TopicDatabaseJSONSchema = record({
  ...entityWithCreatorFields,
  /** The reactions are synchronised separately. */
  synced: mixed().strip(),
  state: memberOf(topicState).required(),
  name: ChosenNameJSONSchema.required(),
  roomId: IdJsonSchema,
  muted: boolean().default(false),
  isLocked: boolean().default(false),
  type: memberOf(TopicType).required(),
  /** Null removes the stored pin. */
  pinnedMessage: string().nullable().default(null),
})

export const TopicsDatabaseJSONSchema = receivedList(TopicDatabaseJSONSchema)

/**
 * An absent `pinnedMessage` becomes null here too, so a new topic states that it has no pin.
 * `state`, `muted` and `isLocked` have no place in this form.
 */
export const TopicServerJSONSchema = record({
  id: string(),
  name: string().nullable(),
  type: memberOf(TopicType),
  pinnedMessage: string().nullable().default(null),
  roomId: IdJsonSchema,
  authorId: string().nullable(),
})

/** Tells the service which topic is on the screen. */
export const SwitchToTopicServerJSONSchema = record(
  {
    roomId: IdJsonSchema,
    topicId: string(),
    synced: DateISO8601JSONSchema.nullable(),
    lastReadMessageUuid: uuidOfMessage,
  },
  { lastMessage: "lastReadMessageUuid" },
)
