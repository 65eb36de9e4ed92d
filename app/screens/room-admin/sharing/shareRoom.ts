import type { Room, User } from "@/data/protocol"
import { Api } from "@/data/services"
import { DistributeType, distribute, failureAlert, getUserTitle, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** Shares an invitation with the room's link. Must be called directly in the user's tap. */
export const shareRoom = (room: Room, viewer: Person | undefined): Promise<void> =>
  withLink(room, (link) => distribute(DistributeType.SHARE, describeInvitation(room, viewer, link)))

/** Shows the room's link as a QR code, which can be shared with an invitation. */
export const showQrCode = (room: Room, viewer: Person | undefined): Promise<void> => {
  const isStillHere = Navigation.rememberPlace()
  const options = { message: `${kindOf(room)}QRShareMessage`, params: describe(room, viewer) }
  return withLink(room, async (link) => {
    if (isStillHere()) await Navigation.navigate("QRCodeViewer", { link, options })
  })
}

/**
 * Calls the function with the room's link. `useRoomLink` has fetched it in advance, unless the network
 * failed.
 */
export const withLink = async ({ id, link }: Room, use: (link: string) => unknown) => {
  try {
    await use(link || (await Api.getInstance().getRoomDeepLink({ roomId: id })).data)
  } catch (failure) {
    failureAlert(failure)
  }
}

/** The invitation to the room, for `distribute`. */
export const describeInvitation = (room: Room, viewer: Person | undefined, link: string) => ({
  message: `${kindOf(room)}ShareMessage`,
  params: { ...describe(room, viewer), link },
})

/** The first word in the names of the `invitation` texts. */
const kindOf = ({ type }: Room) =>
  type === RoomType.CHANNEL ? "channel" : type === RoomType.DIRECT ? "direct" : "group"

const describe = (room: Room, viewer: Person | undefined) => ({
  userName: viewer?.name ?? "",
  roomName: room.name ?? "",
  title: getUserTitle(viewer),
})

type Person = Pick<User, "name" | "type">
