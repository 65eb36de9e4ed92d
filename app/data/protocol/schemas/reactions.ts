import { array, boolean, lazy, number, string } from "yup"
import { decodeJson, record } from "./caster"
import { receivedList } from "./receivedList"
import { IdJsonSchema, IdsJsonSchema } from "./shared"

/** Who gave one reaction. */
export const ReactedUsersByReactionDatabaseJSONSchema = IdsJsonSchema

/** Who gave which reaction: lists of user ids by the reaction's content. */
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

/** How often one message got one reaction. */
export const ReactionDatabaseJSONSchema = record(
  {
    id: IdJsonSchema,
    messageUUID: IdJsonSchema,
    content: string().required(),
    count: number().required(),
    /** The viewer is among the members. */
    own: boolean(),
    /** Ids of those who gave it, also when they come as lists by reaction. */
    members: array(IdJsonSchema)
      .transform((members) =>
        Array.isArray(members) ? members : Object.values(members ?? {}).flat(),
      )
      .compact(),
  },
  { isMy: "own" },
)

/** The reactions of several messages. One left without any has an empty list. */
export const ReactionsDatabaseJSONSchema = receivedList(
  record({
    messageUUID: IdJsonSchema,
    reactions: receivedList(ReactionDatabaseJSONSchema),
  }).transform((message) => {
    if (typeof message !== "object" || message === null) return message
    const { uuid: messageUUID, reactions } = message
    return {
      messageUUID,
      reactions: (reactions ?? []).map((reaction: { content: string }) => ({
        ...reaction,
        messageUUID,
        id: `${messageUUID}|${reaction.content}`,
      })),
    }
  }),
)

export const ToggleReactionServerJSONSchema = record({
  roomId: IdJsonSchema,
  topicId: IdJsonSchema,
  /** The message. */
  uuid: IdJsonSchema,
  content: string().required(),
})
