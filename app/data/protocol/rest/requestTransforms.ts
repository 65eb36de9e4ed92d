import type { ISchema } from "yup"
import { encodeJSON } from "@/platform/http"
import {
  type CastOptions,
  CreateAccountServerJSONSchema,
  cast,
  ECommerceServerJSONSchema,
  MessageServerJSONSchema,
  RedEnvelopeServerJSONSchema,
  RoomServerJSONSchema,
  SyncUsersServerJSONSchema,
  TopicServerJSONSchema,
  UserLinkAliasServerJSONSchema,
  UserServerJSONSchema,
  VerifyAccountServerJSONSchema,
} from "../schemas"

/** Casts the request body with the schema. If the result is empty, the request has no body. */
const bodyAs = (schema: ISchema<unknown>, options?: CastOptions) => ({
  transformRequest: [
    (body: unknown) => cast(schema, body, { dropUndeclared: true, ...options }),
    encodeJSON,
  ],
})

export const transformCreateAccountRequest = bodyAs(CreateAccountServerJSONSchema)
export const transformVerifyAccountRequest = bodyAs(VerifyAccountServerJSONSchema)
export const transformUserRequest = bodyAs(UserServerJSONSchema)
export const transformSyncUsersRequest = bodyAs(SyncUsersServerJSONSchema)
/** Also used for rooms. */
export const transformUserLinkAliasRequest = bodyAs(UserLinkAliasServerJSONSchema)
export const transformRoomRequest = (options?: CastOptions) => bodyAs(RoomServerJSONSchema, options)
export const transformTopicRequest = bodyAs(TopicServerJSONSchema)
export const transformMessageRequest = bodyAs(MessageServerJSONSchema)
export const transformProductRequest = bodyAs(ECommerceServerJSONSchema)
export const transformRedEnvelopeRequest = bodyAs(RedEnvelopeServerJSONSchema)
