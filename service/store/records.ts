import type {
  MessageState,
  MessageType,
  PaymentRule,
  RoomSize,
  RoomType,
  TopicType,
  topicState,
  UserType,
} from "../../app/foundation/constants/enums.ts"

/** A user with their private data. Times are ISO 8601 strings in all records. */
export type Account = {
  id: number
  created: string
  modified: string
  lastSeen: string
  type: UserType
  /** The phone number in international form, or the user name, with which the user signs in. */
  authOrigin: string
  /** Fields that the user may change, named as in the profile requests. */
  profile: Profile
  linkAlias?: string
  /** Clients derive the keys that protect their stored data from this salt. */
  salt: string
  /** The service plays this person and answers for them. */
  isSimulated: boolean
  mutedRooms: Set<number>
  mutedTopics: Set<number>
  mutedUsers: Set<number>
  unfollowedTopics: Set<number>
  blockedUsers: Set<number>
  followings: Set<number>
  /** Change both sets with `follow` and `unfollow`. */
  followers: Set<number>
  /** Names that this user chose for others, by account id. Without a name, the alias is empty. */
  nameAliases: Map<number, { alias: string; modified: string }>
  /** Contacts from the user's address book. Their phone numbers are visible to the user. */
  knownOrigins: Set<string>
  /** The time until which each topic has been read, by topic id. */
  readUntil: Map<number, string>
  /** Paid posts that were bought, by uuid. */
  boughtPosts: Set<string>
}

export type Profile = { name?: string | null; avatar?: string | null; email?: string | null } & {
  [field: string]: unknown
}

/** A signed-in device; its id and password are the credentials of every request. */
export type Device = {
  accountId: number
  passwordHash: string
  /** The push subscription of its browser, as JSON. */
  pushToken?: string
}

export type Room = {
  id: number
  created: string
  /** Updated with every change of the room, its members or its topics, but not by messages. */
  modified: string
  creatorId: number
  type: RoomType
  name: string | null
  avatar: string | null
  description: string | null
  /** Banned members stay in the list. */
  members: number[]
  admins: number[]
  assistants: number[]
  banned: number[]
  subscribers: number[]
  categories: string[]
  /** Anyone may view and join an open room; a closed one requires an invitation. */
  isOpen: boolean
  /** Listed in its creator's profile. */
  isPublic: boolean
  isOfficial: boolean
  isFree: boolean
  isDefault: boolean
  isTopicCreationRestricted: boolean
  hasActiveSubscriptionPlan: boolean
  paymentRule: PaymentRule
  paidLikesOn: boolean
  donationsOn: boolean
  commentsOn: boolean
  donationMessage: string | null
  linkAlias?: string
  size: RoomSize
  /**
   * Only for direct rooms: who closed it. Both users stay members, so that it can be opened again.
   */
  closedFor: number[]
  /** Position in the list of rooms proposed to everyone; not set for all other rooms. */
  discoveryPosition?: number
}

export type Topic = {
  id: number
  created: string
  modified: string
  creatorId: number
  roomId: number
  name: string
  state: topicState
  type: TopicType
  isLocked: boolean
  /** The uuid of the pinned message or, in a comment thread, of the message being discussed. */
  pinnedMessage: string | null
}

export type Message = {
  /** Chosen by the sender's client. Equals the last two groups of `uuid` joined. */
  id: string
  uuid: string
  created: string
  modified: string
  creatorId: number
  roomId: number
  topicId: number
  type: MessageType
  state: MessageState
  content: Content
  mentions: string[]
  isComment: boolean
  commentsEnabled: boolean
  paymentRule: PaymentRule
  currency: string
  viewCost?: number
}

export type Content = {
  message?: string
  attachments?: { url?: string; [field: string]: unknown }[]
  [field: string]: unknown
}

/** The accounts that reacted to a message, by reaction. */
export type Reactions = { modified: string; members: Map<string, Set<number>> }

export type Invitation = {
  id: number
  created: string
  senderId: number
  /** The `authOrigin` of the invited person, who may not have an account yet. */
  recipient: string
  roomId: number
  topicId?: number
}
