import type { Room, User } from "@/data/protocol"
import { DistributeType, distribute, getUserTitle, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** Shares an invitation with the room's link. Must be called directly in the user's tap. */
export const shareRoom = (room: Room, viewer: Person | undefined): void => {
  distribute(DistributeType.SHARE, describeInvitation(room, viewer, room.link))
}

/** The invitation to the room, for `distribute`. */
export const describeInvitation = (
  room: Room,
  viewer: Person | undefined,
  link: string | null | undefined,
) => ({
  message: `${kindOf(room)}ShareMessage`,
  params: { ...describe(room, viewer), link: link ?? "" },
})

/** Shows the room's link as a QR code, which can be shared with an invitation. */
export const showQrCode = (room: Room, viewer: Person | undefined): void => {
  const options = { message: `${kindOf(room)}QRShareMessage`, params: describe(room, viewer) }
  Navigation.navigate("QRCodeViewer", { link: room.link ?? "", options })
}

/** The first word in the names of the `invitation` texts. */
const kindOf = ({ type }: Room) =>
  type === RoomType.CHANNEL ? "channel" : type === RoomType.DIRECT ? "direct" : "group"

const describe = (room: Room, viewer: Person | undefined) => ({
  userName: viewer?.name ?? "",
  roomName: room.name ?? "",
  title: getUserTitle(viewer),
})

type Person = Pick<User, "name" | "type">
