/*
 * Decides which entries the menu of a room shows. It first sorts out the kind of room and the
 * viewer's standing in it, then answers yes or no for every action in one table, and returns the
 * names that got a yes. It works on plain values without side effects, and the caller supplies the
 * titles and handlers.
 */
import { canCloseRoom, canDonate, canLeaveRoom, getRoles, type InRoom } from "@/data/permissions"
import type { User } from "@/data/protocol"
import { RoomType, UserType } from "@/foundation"

/** The entries of the room's menu, in order. */
export const chooseActions = ({ room, viewer, isShowRoomInfo, can }: Situation): RoomAction[] => {
  const { type, isPeeked, opened } = room
  const isDirect = type === RoomType.DIRECT
  const isSupport = type === RoomType.SUPPORT
  const isNotice = type === RoomType.NOTIFICATION_CHANNEL
  // Whatever is none of the five types named here counts as private and gets an empty menu. A new
  // room type therefore shows nothing until it is added.
  const isPrivate =
    !isDirect && !isSupport && !isNotice && type !== RoomType.GROUP && type !== RoomType.CHANNEL
  if (isPrivate) return []

  const roles = getRoles({ room, viewer })
  const isCreator = roles.includes("creator")
  const isAdmin = roles.includes("admin")
  const isGuest = viewer.type === UserType.GUEST
  // Somebody who is only previewing the room can't mute it.
  const isMember = !isPeeked && !isNotice
  const isOwner = canCloseRoom({ room, viewer })
  // Split below by the type of room, so "block" and "leave" never appear together.
  const canLeave = can.leave && !isGuest && canLeaveRoom({ room, viewer })
  // The order of the keys is the order of the menu. As an example, a closed group has no "share",
  // while a direct room keeps it even when it isn't open.
  const isShown: Record<RoomAction, boolean> = {
    search: true,
    share: !isNotice && (opened || isDirect),
    info: isShowRoomInfo && !isSupport && !isNotice,
    mute: isMember,
    donate: canDonate({ room, viewer }),
    topics: true,
    members: !isGuest && !isDirect && !isNotice && !isSupport,
    media: !isGuest,
    block: canLeave && isDirect,
    leave: canLeave && !isDirect,
    close: isOwner && can.close,
    comments: isOwner && can.toggleComment,
    report: !isCreator && !isAdmin && !isGuest && !isDirect && !isSupport && !isNotice,
  }
  // String keys like these keep the order in which they were written, and filtering preserves it.
  return (Object.keys(isShown) as RoomAction[]).filter((action) => isShown[action])
}

export type RoomAction =
  | "search"
  | "share"
  | "info"
  | "mute"
  | "donate"
  | "topics"
  | "members"
  | "media"
  | "block"
  | "leave"
  | "close"
  | "comments"
  | "report"

type Situation = {
  room: InRoom["room"]
  viewer: Pick<User, "id" | "type">
  isShowRoomInfo: boolean
  /** The handlers that the screen has passed to the menu. */
  can: { leave: boolean; close: boolean; toggleComment: boolean }
}
