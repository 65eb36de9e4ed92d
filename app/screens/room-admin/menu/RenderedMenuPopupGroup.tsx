/*
 * Connects a button drawn by the caller with a popup of actions on a room. The outer component
 * loads the room and owns the popup's state, which it shares with both the button and the inner
 * `Menu`. `Menu` prepares a title, icon and handler for every possible action, and `chooseActions`
 * decides which of them appear and in what order. Some handlers come from the screen, and leaving
 * one out can also remove its entry.
 */
import { memo, type ReactNode } from "react"
import { hasNewDetails, useGetRoom, useGetViewer, useGuestHandler, useMuteRoom } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common, failureAlert, PaymentType, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { type IconProps, MenuPopup } from "@/ui"
import { useMenuPopup } from "@/ui/hooks"
import { shareRoom } from "../sharing/shareRoom"
import { useRoomLink } from "../sharing/useRoomLink"
import { chooseActions, type RoomAction } from "./chooseActions"
import { texts } from "./texts"

/** The menu with the actions on a room. `children` draws the button that opens it. */
export const RenderedMenuPopupGroup = memo((props: RoomMenuProps) => {
  // The default is applied here and passed on after the spread props, so that an undefined value
  // from the caller can't override it.
  const { roomId, children, isShowRoomInfo = true } = props
  const menu = useMenuPopup()
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  useRoomLink(room)
  return (
    <>
      {children(menu)}
      {room && <Menu {...props} menu={menu} room={room} isShowRoomInfo={isShowRoomInfo} />}
    </>
  )
})

export type RoomMenuProps = {
  roomId: string
  /** Sent along when the viewer reports the room. */
  topicId?: string
  /**
   * Gets the popup's state, so that the button drawn by the caller can open the same menu.
   */
  children: (menu: ReturnType<typeof useMenuPopup>) => ReactNode
  isShowRoomInfo?: boolean
  /** Opens the search in the room's chat. */
  search: () => void
  /** Whether people can comment on the messages of the room. */
  isCommentsAvailable?: boolean
  /**
   * Used for "leave" and, in a direct room, for "block". Without it neither entry is offered.
   */
  leaveRoom?: () => void
  /**
   * Without it the entry for closing is missing, even for the owner.
   */
  closeRoom?: () => void
  toggleComment?: () => void
  openPaymentDonate?: (request: { type: typeof PaymentType.Donate }) => void
}

/**
 * Mounted only once the room is known, so the entries can read its fields without checks.
 */
const Menu = ({ menu, room, isShowRoomInfo = true, ...props }: MenuProps) => {
  const { data: viewer } = useGetViewer(false)
  const { guestHandler } = useGuestHandler()
  const toggleMute = useMuteRoom()
  const { id: roomId, muted } = room
  const { topicId, isCommentsAvailable, leaveRoom, closeRoom, toggleComment } = props
  const isChannel = room.type === RoomType.CHANNEL

  // The record has to cover every `RoomAction`, so a new action doesn't compile until it has an
  // entry. The order here has no effect on the menu. Entries that won't be shown are built as
  // well, so building one must not run its action.
  const entries: Record<RoomAction, Entry> = {
    search: [texts.actionSearchGroup(), "loupe", props.search],
    share: [texts.actionShareLink(), "chain-bold", guestHandler(() => shareRoom(room, viewer))],
    info: [
      isChannel ? texts.actionInfoChannel() : texts.actionInfoGroup(),
      "info",
      () => Navigation.push("RoomInfo", { roomId }),
    ],
    mute: [
      MUTING[`${isChannel}`][`${muted}`](),
      muted ? "volume-on" : "volume-off",
      // Visible at once, so the menu's button doesn't wait for the answer.
      () => void toggleMute({ id: roomId }).catch(failureAlert),
    ],
    donate: [
      common.donate(),
      "money",
      () => props.openPaymentDonate?.({ type: PaymentType.Donate }),
    ],
    topics: [texts.actionTopicList(), "list", () => Navigation.navigate("RoomTopics", { roomId })],
    members: [
      texts.actionMemberList(),
      "people",
      () => Navigation.navigate("RoomMemberList", { roomId }),
    ],
    media: [common.sharedMedia(), "gallery", () => Navigation.navigate("SharedMedia", { roomId })],
    block: [common.blockUser(), "block", leaveRoom],
    leave: [isChannel ? common.leaveChannel() : common.leaveGroup(), "leave", leaveRoom],
    close: [isChannel ? common.closeChannel() : common.closeGroup(), "trash", closeRoom],
    comments: isCommentsAvailable
      ? [common.deactivateComment(), "comment-disable", toggleComment]
      : [common.activateComment(), "comment-enable", toggleComment],
    report: [
      common.report(),
      "flag-sharp",
      () => Navigation.navigate("ReportAbuse", { path: "RoomChat", props: { roomId, topicId } }),
    ],
  }
  // Only the presence of these handlers is passed on, which keeps `chooseActions` free of
  // callbacks and easy to test with plain values.
  const can = {
    leave: Boolean(leaveRoom),
    close: Boolean(closeRoom),
    toggleComment: Boolean(toggleComment),
  }
  // While the viewer isn't loaded, `actions` below stays without a list, because the choice
  // depends on their roles.
  const { isVisible, close, data } = menu
  return (
    <MenuPopup
      testID="menu_popup"
      isVisible={isVisible}
      close={close}
      data={data}
      calcPosition={atMenuButton}
      actions={
        viewer &&
        chooseActions({ room, viewer, isShowRoomInfo, can }).map((action) => {
          // The tuple is unpacked by position: title, icon name, handler. The blocking icon alone
          // gets an explicit size; the others keep the default.
          const [title, name, onPress] = entries[action]
          return { title, leftIcon: { name, size: name === "block" ? 24 : undefined }, onPress }
        })
      }
    />
  )
}

type MenuProps = Omit<RoomMenuProps, "roomId" | "children"> & {
  menu: ReturnType<typeof useMenuPopup>
  room: Room
}

/**
 * The handler is optional because the screen may not have passed one.
 */
type Entry = [title: string, icon: IconProps["name"], onPress?: () => unknown]

/**
 * A fixed place near the top right corner, whatever the popup would pass in to calculate it.
 */
const atMenuButton = () => ({ top: 45, right: 10 })

/**
 * The outer key tells whether the room is a channel, the inner one whether it is muted. Both are
 * booleans turned into strings, so a muted channel reads `MUTING["true"]["true"]` and offers to
 * unmute the channel.
 */
const MUTING = {
  true: { true: texts.actionUnmuteChannel, false: texts.actionMuteChannel },
  false: { true: texts.actionUnmuteGroup, false: texts.actionMuteGroup },
}
