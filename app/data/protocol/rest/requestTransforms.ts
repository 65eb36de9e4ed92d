/*
 * Prepares request bodies: the schema renames and converts the given fields, drops undeclared
 * ones, and `encodeJSON` then encodes the result. Endpoints spread a transform into their request
 * options, as `syncUsers` does. The types at the end derive from the same schemas which fields
 * callers may pass, so the compiler catches a field that would otherwise be dropped unnoticed.
 */
import type { InferType, ISchema } from "yup"
import { encodeJSON } from "@/platform/http"
import type { Product, RecordValues, Room, User } from "../database"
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
/**
 * A function, because the options can differ by request, such as a `context` for conditions. They
 * are spread after the default, so undeclared keys are still dropped unless `dropUndeclared`
 * itself is given.
 */
export const transformRoomRequest = (options?: CastOptions) => bodyAs(RoomServerJSONSchema, options)
export const transformTopicRequest = bodyAs(TopicServerJSONSchema)
export const transformMessageRequest = bodyAs(MessageServerJSONSchema)
export const transformProductRequest = bodyAs(ECommerceServerJSONSchema)
export const transformRedEnvelopeRequest = bodyAs(RedEnvelopeServerJSONSchema)

/** The fields of a record that a request can contain. Its schema would silently drop all others. */
type Sendable<T, Schema extends ISchema<unknown>, Renamed extends keyof T = never> = Pick<
  RecordValues<T>,
  keyof RecordValues<T> & (keyof InferType<Schema> | Renamed)
>

/**
 * The quoted names are accepted in addition to the schema's own field names.
 */
export type ProfileFields = Sendable<User, typeof UserServerJSONSchema, "intro" | "profileLink">
export type RoomFields = Sendable<Room, typeof RoomServerJSONSchema, "image" | "opened">
export type ProductFields = Sendable<Product, typeof ECommerceServerJSONSchema>
