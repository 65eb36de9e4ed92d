import { record } from "./caster"
import { IdsJsonSchema } from "./shared"

/** Ids of the users whom the viewer blocked. */
export const BlockedUsersDatabaseJSONSchema = IdsJsonSchema

/** Ids of what the viewer wants no notifications of. */
export const NotificationsPreferencesDatabaseJSONSchema = record({
  mutedRooms: IdsJsonSchema.required(),
  mutedTopics: IdsJsonSchema.required(),
  mutedUsers: IdsJsonSchema.required(),
  unfollowedTopics: IdsJsonSchema.required(),
}).required()
