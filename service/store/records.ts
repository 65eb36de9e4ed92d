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

/** One person, and what the service keeps for them alone. Times are ISO 8601 texts everywhere. */
export type Account = {
  id: number
  created: string
  modified: string
  lastSeen: string
  type: UserType
  /** What the person signs in with: a phone number in international form or a user name. */
  authOrigin: string
  /** What its owner may change, under the names of the profile requests. */
  profile: Profile
  linkAlias?: string
  /** Source of the keys that protect the account's data on its devices. */
  salt: string
  /** People of the community are played by the service: they answer when written to. */
  isPlayed: boolean
  mutedRooms: Set<number>
  mutedTopics: Set<number>
  mutedUsers: Set<number>
  unfollowedTopics: Set<number>
  blockedUsers: Set<number>
  followings: Set<number>
  /** Names that this person chose for others. */
  nameAliases: Map<number, string>
  /** Numbers and addresses from this person's address book: their owners show theirs in return. */
  knownOrigins: Set<string>
  /** By topic: everything written until then was read. */
  readUntil: Map<number, string>
  /** Paid posts that were bought, by uuid. */
  boughtPosts: Set<string>
}

export type Profile = { name?: string | null; avatar?: string | null; email?: string | null } & {
  [field: string]: unknown
}

/** A signed-in device; its id and password are the credentials of every request. */
export type Device = { accountId: number; passwordHash: string }

export type Room = {
  id: number
  created: string
  /** Moves with every change of the room, its members or its topics, not with messages. */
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
  /** Anyone may look into an open room and join it; into a closed one lead invitations only. */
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
  /** Of a direct room: who closed it. Both stay members, so that each finds the other again. */
  closedFor: number[]
  /** Place among the rooms proposed to everyone; absent for the others. */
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
  /** In a comment thread: the message that is commented on. */
  pinnedMessage: string | null
}

export type Message = {
  /** The sender's own id; the last two groups of `uuid` joined. */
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

/** Who reacted to one message, by reaction. */
export type Reactions = { modified: string; members: Map<string, Set<number>> }

export type Invitation = {
  id: number
  created: string
  senderId: number
  /** What the invited person signs in with; they may have no account yet. */
  recipient: string
  roomId: number
  topicId?: number
}
