import type { RefObject } from "react"
import type { Room, Topic, User } from "@/data/protocol"
import type { PaymentType } from "@/foundation"
import type { TipOfList } from "../list"

/** The topics that stand for a whole room have nothing but an id. */
export type TopBarTopic = Pick<Topic, "id"> &
  Partial<Pick<Topic, "roomId" | "name" | "muted" | "pinnedMessage">>

export type TopBarProps = {
  room: Room
  viewer: Pick<User, "id">
  topic: TopBarTopic
  /** The viewer looks into the room without being a member. */
  isPeeked: boolean
  isChannel: boolean
  /** The viewer is an admin or an assistant of the room. */
  isCreatorOrAdmin: boolean
  isCommentsAvailable: boolean

  isSearching?: boolean
  /** The topic was deleted, or the viewer doesn't follow it. */
  isInactiveMode?: boolean
  /** The chat shows the comments on a message. */
  isCommentsMode?: boolean
  /** The comments were opened from a notification: no chat lies below them. */
  backToTopic?: boolean
  /** Of the messages that have comments. */
  messagesUuidsWithComments: readonly string[]

  /** Shown as a banner over the messages. */
  tipMessage?: TipOfList
  /** How many messages are selected. */
  counterMultiSelect: number
  onHideMultiSelect: () => void

  /** Set once the viewer leaves, so that the screen doesn't bring the room back. */
  isLeavingRoom: RefObject<boolean>
  openPaymentDonate: (request: { type: typeof PaymentType.Donate }) => void
}
