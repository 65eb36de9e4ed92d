import { boolean, lazy, number, string } from "yup"
import { decodeJson, record } from "./caster"
import { receivedList } from "./receivedList"
import { IdJsonSchema, IdsJsonSchema } from "./shared"

/** The users who reacted with a certain reaction. */
export const ReactedUsersByReactionDatabaseJSONSchema = IdsJsonSchema

/** The users who reacted to a message: lists of user ids by reaction. */
export const ReactedUsersDatabaseJSONSchema = lazy((usersByReaction: unknown) =>
  record(
    Object.fromEntries(
      Object.keys(Object(decodeJson(usersByReaction))).map((content) => [
        content,
        ReactedUsersByReactionDatabaseJSONSchema,
      ]),
    ),
  ),
)

/** The number of times that a message got a certain reaction. */
export const ReactionDatabaseJSONSchema = record(
  {
    id: IdJsonSchema,
    messageUUID: IdJsonSchema,
    content: string().required(),
    count: number().required(),
    /** The viewer is one of the members. */
    own: boolean(),
    /** Ids of the users who reacted. */
    members: IdsJsonSchema.default([]),
  },
  { isMy: "own" },
)

/**
 * The reactions of several messages. If the last reaction of a message was removed, its list is
 * empty.
 */
export const ReactionsDatabaseJSONSchema = receivedList(
  record({
    messageUUID: IdJsonSchema,
    reactions: receivedList(ReactionDatabaseJSONSchema),
  }).transform((message) => {
    if (typeof message !== "object" || message === null) return message
    const { uuid: messageUUID, reactions } = message
    return {
      messageUUID,
      reactions: (reactions ?? [])
        .filter(Boolean)
        .map(({ members, ...reaction }: ReceivedReaction) => ({
          ...reaction,
          messageUUID,
          id: `${messageUUID}|${reaction.content}`,
          // The service can also send an object with lists by reaction.
          members: Array.isArray(members) ? members : Object.values(members ?? {}).flat(),
        })),
    }
  }),
)

type ReceivedReaction = { content?: string; members?: unknown }

export const ToggleReactionServerJSONSchema = record({
  roomId: IdJsonSchema,
  topicId: IdJsonSchema,
  /** The uuid of the message. */
  uuid: IdJsonSchema,
  content: string().required(),
})
