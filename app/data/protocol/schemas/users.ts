/*
 * Defines the forms in which accounts, addresses and taxes are received, stored and sent.
 * `UserDatabaseJSONSchema` casts a received user: it renames some fields and drops parts that
 * would make the whole record fail. Changes go out through `PublicProfileServerJSONSchema` or
 * `UserServerJSONSchema`, which share `publicProfile` and rename two fields back. Both directions
 * use the same length limits, so changing one also affects what is accepted from the service.
 */
import { boolean, type InferType, number, string } from "yup"
import {
  MAX_USER_ABOUT_LENGTH,
  MAX_USER_ALIAS_LENGTH,
  MAX_USER_NAME_LENGTH,
  MIN_USER_ALIAS_LENGTH,
  RoomSize,
  UserAchType,
  UserState,
  UserType,
} from "@/foundation"
import { chosenBy, compactList, memberOf, record } from "./caster"
import { ECommerceTaxCodeJSONSchema, ECommerceTaxFeeJSONSchema } from "./commerce"
import { receivedList } from "./receivedList"
import {
  ChosenNameJSONSchema,
  DateISO8601JSONSchema,
  IdJsonSchema,
  IdsJsonSchema,
  LinkAliasJSONSchema,
  MaybeLinkJSONSchema,
  MaybeNullableLinkJSONSchema,
  NullableTransformer,
  now,
  paginationJSONSchema,
  simplifiedEntityFields,
} from "./shared"

/**
 * The limit of 1 rejects an empty string. `maybeName` adds null for stored users, while the forms
 * sent to the service use `name` itself.
 */
const name = ChosenNameJSONSchema.min(1).max(MAX_USER_NAME_LENGTH)
const maybeName = name.nullable()

/**
 * An empty text passes, as there is only an upper limit. Null is added in `publicProfile`, for
 * changes of the profile.
 */
export const AboutJSONSchema = string().max(MAX_USER_ABOUT_LENGTH)
/**
 * Both limits are inclusive. New aliases of rooms are held to them too, because
 * `RoomLinkAliasServerJSONSchema` is the same object as the schema for users.
 */
export const UserLinkAliasJSONSchema =
  LinkAliasJSONSchema.min(MIN_USER_ALIAS_LENGTH).max(MAX_USER_ALIAS_LENGTH)
export const UserNameAliasJSONSchema = string().min(1).max(MAX_USER_NAME_LENGTH)

/** The taxes that a seller adds to prices, for each kind of product. The rates are in per cent. */
export const TaxInfoJSONSchema = record({
  id: string(),
  productVat: ECommerceTaxFeeJSONSchema,
  paidPostVat: ECommerceTaxFeeJSONSchema,
  appointmentVat: ECommerceTaxFeeJSONSchema,
  subscriptionVat: ECommerceTaxFeeJSONSchema,
  tipsDonationsVat: ECommerceTaxFeeJSONSchema,
  productTaxCode: ECommerceTaxCodeJSONSchema,
  paidPostTaxCode: ECommerceTaxCodeJSONSchema,
  appointmentTaxCode: ECommerceTaxCodeJSONSchema,
  subscriptionTaxCode: ECommerceTaxCodeJSONSchema,
  tipsDonationsTaxCode: ECommerceTaxCodeJSONSchema,
})

/**
 * In yup, `required` also rejects empty strings, so an empty `houseNumber` fails like a missing
 * one. The `id` may be absent in this form, but `NEEDED` demands it for stored users.
 */
export const AddressServerJSONSchema = record({
  id: string(),
  houseNumber: string().required(),
  streetName: string().required(),
  apartmentNumber: string(),
  state: string(),
  cityName: string().required(),
  zipCode: string().required(),
  country: string().required(),
  isMain: boolean().default(false),
})

export const AddressesServerJSONSchema = compactList(AddressServerJSONSchema)

/** These dates are always present for users. For other accounts they can be missing. */
const accountDate = chosenBy(["type"], (type?: UserType) =>
  type === UserType.USER ? DateISO8601JSONSchema.required() : DateISO8601JSONSchema.default(now),
)

/**
 * `created` and `modified` depend on `type`: a `UserType.USER` without `created` fails, while
 * another type gets the default `now`. The transforms run during the cast, before the `required`
 * tests, so an address without `zipCode` is removed before it can fail the user. The second
 * argument maps received names to stored ones, for example `authOrigin` to `recipient`.
 */
export const UserDatabaseJSONSchema = record(
  {
    ...simplifiedEntityFields,
    created: accountDate,
    modified: accountDate,
    name: maybeName,
    initialUsername: maybeName,
    firstName: maybeName,
    lastName: maybeName,
    nameAlias: UserNameAliasJSONSchema,
    avatar: MaybeLinkJSONSchema,
    intro: MaybeLinkJSONSchema,
    about: AboutJSONSchema,
    lastSeen: DateISO8601JSONSchema,
    recipient: string().required(),
    linkAlias: UserLinkAliasJSONSchema,
    link: MaybeLinkJSONSchema,
    profileLink: MaybeLinkJSONSchema,
    followersCount: number(),
    followingCount: number(),
    bankName: string(),
    accountNumber: string(),
    routingNumber: string(),
    achAccountType: memberOf(UserAchType),
    fbProfile: MaybeLinkJSONSchema,
    instagramProfile: MaybeLinkJSONSchema,
    snapchatProfile: MaybeLinkJSONSchema,
    twitterProfile: MaybeLinkJSONSchema,
    linkedInProfile: MaybeLinkJSONSchema,
    mediumProfile: MaybeLinkJSONSchema,
    personalSite: MaybeLinkJSONSchema,
    isFavorite: boolean().required(),
    numberAvailability: boolean(),
    oneOnOneAvailability: boolean(),
    type: memberOf(UserType).required(),
    state: memberOf(UserState).required(),
    specializationId: number(),
    email: string(),
    isVerified: boolean(),
    emailVerified: boolean(),
    phone: string(),
    fax: string(),
    // Ignore `taxInfo` without an id and incomplete addresses. They can't be stored, and neither
    // could the user.
    taxInfo: TaxInfoJSONSchema.optional()
      .default(undefined)
      .transform((taxInfo) => (taxInfo?.id ? taxInfo : undefined)),
    addresses: AddressesServerJSONSchema.transform((addresses?: Partial<StoredAddress>[]) =>
      addresses?.filter((address) => NEEDED.every((field) => address[field] != null)),
    ),
    interests: IdsJsonSchema,
    interestsUpdated: boolean(),
  },
  {
    authOrigin: "recipient",
    introLink: "intro",
    personalLink: "link",
    personalProfileLink: "profileLink",
  },
)

type StoredAddress = InferType<typeof AddressServerJSONSchema>
/**
 * `as const` keeps the exact field names for the lookup `address[field]`. The filter reads this
 * list only when a user is cast, so it can be declared after the schema. An address without
 * `country` is dropped, whereas one without `state` or `apartmentNumber` is kept.
 */
const NEEDED = ["id", "houseNumber", "streetName", "cityName", "zipCode", "country"] as const

export const UsersDatabaseJSONSchema = receivedList(UserDatabaseJSONSchema)

/** Ids of the users that the viewer follows, or of the viewer's followers. */
export const UserPeopleDatabaseJSONSchema = paginationJSONSchema(IdJsonSchema)

export const UserLastSeenDatabaseJSONSchema = record(
  { id: IdJsonSchema, lastSeen: DateISO8601JSONSchema },
  { accountId: "id" },
)
export const UsersLastSeenDatabaseJSONSchema = receivedList(UserLastSeenDatabaseJSONSchema)

/**
 * The fields that everybody can see. The service clears those that a request lacks, so every change
 * of the profile contains all of them.
 */
const publicProfile = {
  name,
  avatar: MaybeNullableLinkJSONSchema,
  introLink: MaybeNullableLinkJSONSchema,
  personalProfileLink: MaybeNullableLinkJSONSchema,
  about: AboutJSONSchema.transform(NullableTransformer).nullable(),
  fbProfile: MaybeNullableLinkJSONSchema,
  instagramProfile: MaybeNullableLinkJSONSchema,
  linkedInProfile: MaybeNullableLinkJSONSchema,
  snapchatProfile: MaybeNullableLinkJSONSchema,
  twitterProfile: MaybeNullableLinkJSONSchema,
  mediumProfile: MaybeNullableLinkJSONSchema,
  personalSite: MaybeNullableLinkJSONSchema,
  oneOnOneAvailability: boolean(),
  numberAvailability: boolean(),
}
/**
 * Reverses two renames of `UserDatabaseJSONSchema`. A stored user has `intro`, but the service
 * knows it as `introLink`. Without the rename, the request would lack `introLink` and the service
 * would clear it.
 */
const profileRenames = { intro: "introLink", profileLink: "personalProfileLink" }

export const PublicProfileServerJSONSchema = record(publicProfile, profileRenames)

/**
 * Unlike the stored form, this one filters nothing: tax info without an id stays, and an
 * incomplete address meets the `required` tests. The undefined default of `taxInfo` matters,
 * because yup otherwise builds an object from the defaults of the fields, even if there is no tax
 * info.
 */
export const UserServerJSONSchema = record(
  {
    ...publicProfile,
    type: string(),
    firstName: name,
    lastName: name,
    nameAlias: UserNameAliasJSONSchema,
    bankName: string(),
    accountNumber: string(),
    routingNumber: string(),
    achAccountType: memberOf(UserAchType),
    isFavorite: boolean(),
    specializationId: number(),
    email: string(),
    isVerified: boolean(),
    emailVerified: boolean(),
    fax: string(),
    phone: string(),
    taxInfo: TaxInfoJSONSchema.optional().default(undefined),
    addresses: AddressesServerJSONSchema,
    interests: IdsJsonSchema,
    interestsUpdated: boolean(),
  },
  profileRenames,
)

/** Requests the members of a room who have changed since `sync`. Without `sync`, all members. */
export const SyncUsersServerJSONSchema = record(
  {
    roomId: IdJsonSchema,
    roomSize: memberOf(RoomSize),
    sync: DateISO8601JSONSchema.transform((time) => time ?? undefined),
  },
  { synced: "sync" },
)

/** A new alias of a user or room. */
export const UserLinkAliasServerJSONSchema = record({
  linkAlias: UserLinkAliasJSONSchema,
  /** The previous addresses. */
  oldUrls: compactList(MaybeLinkJSONSchema),
}).required()

/** No screen uses this. */
export const RoomLinkAliasServerJSONSchema = UserLinkAliasServerJSONSchema
