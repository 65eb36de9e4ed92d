export * from "./accounts"
export * from "./appointments"
export { type CastOptions, cast, reach } from "./caster"
export * from "./categories"
export * from "./commerce"
export * from "./contacts"
export * from "./events"
export {
  InvitationDatabaseJSONSchema,
  InvitationsDatabaseJSONSchema,
  InvitedUsersDatabaseJSONSchema,
} from "./invitations"
export * from "./links"
export { OriginalMessageJsonSchema } from "./messageContent"
export * from "./messages"
export * from "./patients"
export * from "./payments"
export * from "./preferences"
export * from "./reactions"
export { castInSlices } from "./receivedList"
export * from "./rooms"
export {
  AnyJSONSchema,
  DateISO8601JSONSchema,
  EntityJSONSchema,
  EntityWithCreatorJSONSchema,
  getSocialLinkJSONSchema,
  IdJsonSchema,
  IdsJsonSchema,
  LinkAliasJSONSchema,
  LinkJSONSchema,
  MaybeLinkJSONSchema,
  MaybeNullableLinkJSONSchema,
  NullableTransformer,
  paginationJSONSchema,
  SimplifiedEntityJSONSchema,
  VisibleTextJSONSchema,
} from "./shared"
export * from "./subscriptions"
export * from "./topics"
export * from "./users"
