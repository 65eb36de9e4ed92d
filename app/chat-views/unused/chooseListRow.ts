import { MESSAGE_TYPE } from "@/foundation"

/** The kinds of rows that a `List` can show. */
export const listType = {
  groupsForwardMessage: "GROUPS_FORWARD_MESSAGE",
  members: "MEMBERS",
  membersSwipeable: "MEMBERS_SWIPEABLE",
  messages: "MESSAGES",
} as const
export type listType = (typeof listType)[keyof typeof listType]

export const directionType = { horizontal: "HORIZONTAL", vertical: "VERTICAL" } as const
export type directionType = (typeof directionType)[keyof typeof directionType]

/** Chooses the row for an item. Returns undefined if the item isn't shown. */
export const chooseListRow = (
  type: listType,
  direction: directionType,
  /** The type of the message, if the item is a message. */
  messageType?: string,
): ListRowName | undefined => {
  switch (type) {
    case listType.groupsForwardMessage:
      return "forwardTarget"
    case listType.members:
      return direction === directionType.horizontal ? "memberTile" : "member"
    case listType.membersSwipeable:
      return "swipeableMember"
  }
  switch (messageType) {
    case MESSAGE_TYPE.text:
    case MESSAGE_TYPE.attachment:
    case MESSAGE_TYPE.voice:
      return "message"
    case MESSAGE_TYPE.topicCreated:
      return "topicCreated"
    case MESSAGE_TYPE.roomCreated:
      return undefined
  }
  return "joinedOrLeft"
}

export type ListRowName =
  | "forwardTarget"
  | "member"
  | "memberTile"
  | "swipeableMember"
  | "message"
  | "topicCreated"
  | "joinedOrLeft"
