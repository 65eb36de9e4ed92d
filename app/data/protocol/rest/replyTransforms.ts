/*
 * Turns the bodies of server replies into the records that callers work with. `replyAs` builds a
 * chain of functions for each kind of reply: the body is decoded, then error replies leave
 * unchanged, and the rest is cast by a schema through `castBy` or reduced to its entries by
 * `contentBy`. Endpoints spread the resulting object into their request options. The transforms
 * hold no state, so one constant serves all requests of its kind.
 */
import type { ISchema } from "yup"
import { errors } from "@/foundation"
import { decodeJSON, ForeignReplyError } from "@/platform/http"
import {
  AccountDatabaseJSONSchema,
  AddressesServerJSONSchema,
  AppointmentsDatabaseJSONSchema,
  AppointmentsPaginationDatabaseJSONSchema,
  AppointmentsTransactionsHistoryDatabaseJSONSchema,
  BlockedUsersDatabaseJSONSchema,
  type CastOptions,
  CommentCountsJSONSchema,
  castInSlices,
  DiscoveryRoomsDatabaseJSONSchema,
  DonorsDatabaseJSONSchema,
  InvitationsDatabaseJSONSchema,
  InvitedUsersDatabaseJSONSchema,
  LinkDatabaseJSONSchema,
  MessageDatabaseJSONSchema,
  MessagesDatabaseJSONSchema,
  MessageViewersDatabaseJSONSchema,
  NotificationsPreferencesDatabaseJSONSchema,
  PatientDatabaseJSONSchema,
  PatientsDatabaseJSONSchema,
  PaymentDatabaseJSONSchema,
  ProductDatabaseJSONSchema,
  ProductPricesJSONSchema,
  ProductsDatabaseJSONSchema,
  ProductsStatisticDatabaseJSONSchema,
  PublicRoomsDatabaseJSONSchema,
  ReactedUsersByReactionDatabaseJSONSchema,
  ReactedUsersDatabaseJSONSchema,
  RoomCategoryJSONSchema,
  RoomDatabaseJSONSchema,
  SubscriptionPlansJSONSchema,
  SyncRoomsDatabaseJSONSchema,
  TopicDatabaseJSONSchema,
  TopicsDatabaseJSONSchema,
  TotalTransactionsHistoryDatabaseJSONSchema,
  UserDatabaseJSONSchema,
  UserPeopleDatabaseJSONSchema,
  UsersDatabaseJSONSchema,
  UsersLastSeenDatabaseJSONSchema,
} from "../schemas"

/**
 * Gets the decoded body and may answer with a promise, which `castBy` does because it casts
 * through `castInSlices`.
 */
type Shape<Reply> = (body: unknown) => Reply | Promise<Reply>

/**
 * The order matters: `before` functions see error replies too, while `shape` is wrapped in
 * `unlessError` and never gets a body with a truthy `error`. The tuple type names just the first
 * and last function, so that the type of the reply can be read from `shape` even if others run in
 * between.
 */
const replyAs = <Reply>(shape: Shape<Reply>, ...before: ((body: unknown) => unknown)[]) => ({
  transformResponse: [decodeJSON, ...before, unlessError(shape)] as [
    typeof decodeJSON,
    Shape<Reply>,
  ],
})

/** Returns error replies unchanged, because the cast would remove their message. */
const unlessError =
  <Reply>(shape: Shape<Reply>): Shape<Reply> =>
  (body) =>
    (body as { error?: unknown } | undefined)?.error ? (body as Reply) : shape(body)

/**
 * By default, keys that the schema doesn't declare are removed. Passing `{}` as `options` replaces
 * that default as a whole, so undeclared keys are kept. After decoding, a body that is still a
 * filled text isn't a record and throws, whereas "" is cast as undefined.
 */
const castBy =
  <Reply>(schema: ISchema<Reply>, options: CastOptions = { dropUndeclared: true }) =>
  (body: unknown): Promise<Reply> => {
    // Networks that require a sign-in answer with their own page.
    if (typeof body === "string" && body) throw new ForeignReplyError()
    // An empty reply is a confirmation without data, not invalid data.
    return castInSlices(schema, body === "" ? undefined : body, options)
  }

/** Returns only the entries of a page. */
const contentBy =
  <Entry>(schema: ISchema<{ content?: Entry[] }>) =>
  async (body: unknown): Promise<Entry[]> =>
    (await castBy(schema)(body))?.content ?? []

// Accounts and people

export const transformAccountsResponse = replyAs(castBy(AccountDatabaseJSONSchema, {}))
export const transformUserResponse = replyAs(castBy(UserDatabaseJSONSchema))
export const transformUsersResponse = replyAs(castBy(UsersDatabaseJSONSchema))
/**
 * Serves both directions, the people whom the viewer follows and those who follow the viewer.
 */
export const transformMyPeopleResponse = replyAs(castBy(UserPeopleDatabaseJSONSchema))
export const transformUsersLastSeenResponse = replyAs(castBy(UsersLastSeenDatabaseJSONSchema))
export const transformUserAddressResponse = replyAs(castBy(AddressesServerJSONSchema))
export const transformNotificationsPreferencesResponse = replyAs(
  castBy(NotificationsPreferencesDatabaseJSONSchema),
)
export const transformBlockedUsersResponse = replyAs(castBy(BlockedUsersDatabaseJSONSchema))

/** Returns only the link, or "" if there is none. */
export const transformLinksResponse = replyAs(
  async (body) => (await castBy(LinkDatabaseJSONSchema)(body))?.link ?? "",
)

// Rooms and topics

export const transformRoomResponse = replyAs(castBy(RoomDatabaseJSONSchema, {}))
export const transformSyncRoomsResponse = replyAs(castBy(SyncRoomsDatabaseJSONSchema))
/**
 * Callers get a plain list, and an empty one if the reply has no `content`. The other data of the
 * page is lost here, so a caller can't learn a total from it.
 */
export const transformDiscoverRoomResponse = replyAs(contentBy(DiscoveryRoomsDatabaseJSONSchema))
export const transformPublicRoomsResponse = replyAs(contentBy(PublicRoomsDatabaseJSONSchema))
export const transformRoomCategoriesResponse = replyAs(castBy(RoomCategoryJSONSchema))
export const transformInvitationsResponse = replyAs(castBy(InvitationsDatabaseJSONSchema))

/** Returns only the phone numbers and user names. */
export const transformInvitedUsersResponse = replyAs(async (body) =>
  (await castBy(InvitedUsersDatabaseJSONSchema)(body))?.map(({ recipient }) => recipient),
)

export const transformTopicsResponse = replyAs(castBy(TopicsDatabaseJSONSchema))

/** Translates the error that users can cause themselves, because screens show its message. */
const translateError = (body: unknown) =>
  (body as { error?: unknown } | undefined)?.error === "TopicAlreadyExists"
    ? { ...(body as object), message: errors.topicAlreadyExists() }
    : body

/**
 * `translateError` has to run before the cast, because error replies skip the cast. A reply `{
 * error: "TopicAlreadyExists" }` gets the translated `message`, keeps its `error`, and is
 * therefore passed on by `unlessError`.
 */
export const transformTopicResponse = replyAs(castBy(TopicDatabaseJSONSchema), translateError)

/** Returns the number of new messages by topic id. */
export const transformStatisticsResponse = replyAs((body): Record<string, number> => {
  // No schema is applied here, so each level that can be absent needs its own fallback: without a
  // body or `statistic`, the result is an empty object.
  const rooms = (body as TopicStatistics | undefined)?.statistic ?? []
  // Topics without an id are left out, since they would otherwise be counted under the key
  // "undefined".
  const topics = rooms.flatMap((room) => room.topics ?? []).filter(({ topicId }) => topicId)
  // The rooms are merged into one object: topic "a" with 2 new messages in one room and "b" with 5
  // in another give `{ a: 2, b: 5 }`. If an id occurs twice, the last count wins; counts aren't
  // added up.
  return Object.fromEntries(topics.map((topic) => [topic.topicId, topic.newMessagesCount]))
})

/**
 * Describes just the fields that are read above. Nothing checks them when the reply arrives.
 */
type TopicStatistics = {
  statistic?: { topics?: { topicId?: string; newMessagesCount: number }[] }[]
}

// Messages

export const transformMessageResponse = replyAs(castBy(MessageDatabaseJSONSchema))
/**
 * Like the lists of rooms, this returns the entries without the page around them.
 */
export const transformMessagesResponse = replyAs(contentBy(MessagesDatabaseJSONSchema))
export const transformMessageViewersResponse = replyAs(castBy(MessageViewersDatabaseJSONSchema))
export const transformCommentsCountResponse = replyAs(castBy(CommentCountsJSONSchema))
export const transformReactedUsersResponse = replyAs(castBy(ReactedUsersDatabaseJSONSchema))
export const transformReactedUsersByReactionResponse = replyAs(
  castBy(ReactedUsersByReactionDatabaseJSONSchema),
)

// Payments and shop

export const transformDonorsResponse = replyAs(castBy(DonorsDatabaseJSONSchema))
export const transformPaymentsResponse = replyAs(castBy(PaymentDatabaseJSONSchema))
export const transformSubscriptionPlansResponse = replyAs(castBy(SubscriptionPlansJSONSchema))
/**
 * The empty options keep keys that the schema doesn't declare, unlike the other transforms of this
 * group.
 */
export const transformProductPrices = replyAs(castBy(ProductPricesJSONSchema, {}))
export const transformProductResponse = replyAs(castBy(ProductDatabaseJSONSchema))
/**
 * `ProductsDatabaseJSONSchema` declares a page with `content`; callers receive the products alone.
 */
export const transformProductsResponse = replyAs(contentBy(ProductsDatabaseJSONSchema))
export const transformProductsStatisticResponse = replyAs(
  castBy(ProductsStatisticDatabaseJSONSchema),
)
export const transformTotalTransactionsHistoryResponse = replyAs(
  castBy(TotalTransactionsHistoryDatabaseJSONSchema),
)

// Appointments and patients

/** The created appointments. */
export const transformAppointmentResponse = replyAs(castBy(AppointmentsDatabaseJSONSchema))
/** A page of appointments. */
export const transformAppointmentsResponse = replyAs(
  castBy(AppointmentsPaginationDatabaseJSONSchema),
)
/**
 * Uses `castBy` and not `contentBy`, so callers get the whole object that the pagination schema
 * describes, not a bare list.
 */
export const transformAppointmentsTransactionsHistoryResponse = replyAs(
  castBy(AppointmentsTransactionsHistoryDatabaseJSONSchema),
)
export const transformPatientResponse = replyAs(castBy(PatientDatabaseJSONSchema))
export const transformPatientsResponse = replyAs(castBy(PatientsDatabaseJSONSchema))
