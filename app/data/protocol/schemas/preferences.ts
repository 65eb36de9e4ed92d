import { record } from "./caster"
import { IdsJsonSchema } from "./shared"

/** Ids of the users that the viewer has blocked. */
export const BlockedUsersDatabaseJSONSchema = IdsJsonSchema

/** Ids of muted rooms, topics and users. */
export const NotificationsPreferencesDatabaseJSONSchema = record({
  mutedRooms: IdsJsonSchema.required(),
  mutedTopics: IdsJsonSchema.required(),
  mutedUsers: IdsJsonSchema.required(),
  unfollowedTopics: IdsJsonSchema.required(),
}).required()
