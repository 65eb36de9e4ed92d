import { boolean, type InferType, type ISchema, lazy, mixed, number, string } from "yup"
import {
  isPrivateOrDirectRoom,
  MAX_ROOM_ALIAS_LENGTH,
  MAX_ROOM_DESCRIPTION_LENGTH,
  MAX_ROOM_NAME_LENGTH,
  PaymentRule,
  RoomSize,
  RoomType,
  roomOpeningType,
} from "@/foundation"
import { chosenBy, compactList, memberOf, record } from "./caster"
import { MessageDatabaseJSONSchema } from "./messages"
import { receivedList } from "./receivedList"
import {
  ChosenNameJSONSchema,
  DateISO8601JSONSchema,
  entityWithCreatorFields,
  IdJsonSchema,
  LinkAliasJSONSchema,
  MaybeLinkJSONSchema,
  MaybeNullableLinkJSONSchema,
  NullableTransformer,
} from "./shared"
import { TopicsDatabaseJSONSchema } from "./topics"

export const NameJSONSchema = ChosenNameJSONSchema.min(1).max(MAX_ROOM_NAME_LENGTH)
export const RoomDescriptionJSONSchema = string().max(MAX_ROOM_DESCRIPTION_LENGTH)
export const RoomLinkAliasJSONSchema = LinkAliasJSONSchema.min(6).max(MAX_ROOM_ALIAS_LENGTH)

// Private rooms and direct chats have no name and picture. They show those of the other user.
const name = chosenBy(["type"], (type?: RoomType) =>
  isPrivateOrDirectRoom(type) ? string().nullable() : NameJSONSchema,
)
const image = chosenBy(["type"], (type?: RoomType) =>
  isPrivateOrDirectRoom(type) ? string().nullable() : MaybeLinkJSONSchema,
)
/** Only channels can be without members. */
const members = chosenBy(["type"], (type?: RoomType) =>
  type === RoomType.CHANNEL
    ? compactList(string().required()).nullable()
    : compactList(string().required()).min(1),
)
const onInChannels = boolean().default((options) => options?.parent?.type === RoomType.CHANNEL)

export const RoomDatabaseJSONSchema = record(
  {
    ...entityWithCreatorFields,
    /** When the service has written the reply. Only the synchronisation of all rooms uses it. */
    metaSynced: DateISO8601JSONSchema,
    /** The messages are synchronised separately. */
    synced: mixed().strip(),
    type: memberOf(RoomType).required(),
    name,
    image,
    members,
    subscribers: compactList(string().required()).default([]),
    membersCount: number().integer().positive().required(),
    admins: compactList(string().required()).min(1).required(),
    assistants: compactList(string().required()).default([]),
    banned: compactList(string().required()).default([]),
    categories: compactList(string().required()).default([]),
    opened: memberOf(roomOpeningType).required(),
    muted: boolean(),
    isDefault: boolean().default(false),
    hasActiveSubscriptionPlan: boolean().default(false),
    isTopicCreationRestricted: boolean().default(false),
    isPublic: boolean().default(false),
    /** The service sends the opposite: whether the viewer is a member. */
    isPeeked: boolean().transform((_, isMember) =>
      typeof isMember === "boolean" ? !isMember : undefined,
    ),
    isFree: boolean().default(true),
    isOfficial: boolean().default(false),
    paymentRule: memberOf(PaymentRule).default(PaymentRule.FREE),
    donationsOn: onInChannels,
    paidLikesOn: onInChannels,
    commentsOn: boolean(),
    donationMessage: string(),
    description: RoomDescriptionJSONSchema,
    linkAlias: RoomLinkAliasJSONSchema,
    topics: TopicsDatabaseJSONSchema,
    lastMessage: MessageDatabaseJSONSchema.nullable().optional().default(undefined),
    state: mixed().strip(),
    size: memberOf(RoomSize),
  },
  { avatar: "image", isOpen: "opened", isMember: "isPeeked" },
)

/** The public rooms of one creator. */
export const PublicRoomsDatabaseJSONSchema = record({
  content: receivedList(
    record(
      {
        ...entityWithCreatorFields,
        type: memberOf(RoomType).required(),
        name,
        image,
        membersCount: number().integer().positive().required(),
        isPublic: boolean().default(true),
        isOfficial: boolean().default(false),
        description: string(),
      },
      { avatar: "image" },
    ),
  ),
})

const roomWithLastMessage = record({
  id: IdJsonSchema,
  lastMessage: MessageDatabaseJSONSchema.nullable().optional().default(undefined),
  isOfficial: boolean(),
  isDefault: boolean().default(false),
})
const unchangedRoom = record({ id: IdJsonSchema })

type SyncedRoom = { id: string } & Partial<InferType<typeof RoomDatabaseJSONSchema>>

/**
 * The rooms with their changes. The number of keys shows which form a room has. A room that can't
 * be cast counts as unchanged: if it were left out, it would be deleted on this device.
 */
export const SyncRoomsDatabaseJSONSchema = receivedList(
  lazy((room: object): ISchema<SyncedRoom> => {
    const size = Object.keys(room).length
    if (size > 3) return RoomDatabaseJSONSchema
    return size > 1 ? roomWithLastMessage : unchangedRoom
  }),
  unchangedRoom,
)

export const RoomServerJSONSchema = record(
  {
    type: chosenBy(["$isCreated"], (isCreated?: boolean) =>
      isCreated ? memberOf(RoomType).required() : memberOf(RoomType),
    ),
    name: NameJSONSchema,
    avatar: MaybeNullableLinkJSONSchema,
    isOpen: memberOf(roomOpeningType),
    isFree: boolean(),
    isOfficial: boolean(),
    commentsOn: boolean(),
    paymentRule: memberOf(PaymentRule),
    paidLikesOn: boolean(),
    donationsOn: boolean(),
    donationMessage: string().transform(NullableTransformer).nullable(),
    hasActiveSubscriptionPlan: boolean(),
    isTopicCreationRestricted: boolean(),
    isPublic: boolean(),
    description: RoomDescriptionJSONSchema.transform(NullableTransformer).nullable(),
    /** Phone numbers or user names of the invited users. */
    contacts: compactList(string().required()).nullable(),
    categories: compactList(string().required()).nullable(),
  },
  { image: "avatar", opened: "isOpen" },
)

/** Rooms to discover. */
export const DiscoveryRoomsDatabaseJSONSchema = record({
  content: receivedList(
    record(
      {
        ...entityWithCreatorFields,
        name: NameJSONSchema.required(),
        image: string().required(),
        membersCount: number().integer().positive().required(),
        position: number().integer().positive(),
        description: string(),
        /** Ids of the members that the viewer follows. */
        followings: compactList(string().required()).nullable(),
        categories: compactList(string().required()).nullable(),
      },
      { avatar: "image" },
    ),
  ),
})
