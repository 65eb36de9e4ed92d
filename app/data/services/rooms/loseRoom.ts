import type { Room } from "@/data/protocol"
import { notification, RoomType } from "@/foundation"
import { HttpError } from "@/platform/http"
import type { Api, LeftRoom } from "../Api"

/**
 * Deletes a room that the viewer no longer has, after its screens are closed. If its creator has
 * closed it, returns the notice that tells the viewer. Otherwise they know: they have left or closed it
 * themselves on another device.
 */
export const loseRoom = async (
  api: Api,
  { id, name, type, creatorId }: Room,
  isClosed: () => boolean | Promise<boolean>,
): Promise<LeftRoom["notice"]> => {
  const { db, currentUser: viewer, leaving } = api
  // This device is already closing its screens.
  if (leaving.has(id)) return undefined
  const isExpected = type === RoomType.DIRECT || creatorId === viewer?.id || !(await isClosed())
  const notice = isExpected ? undefined : { title: name ?? "", body: notification.closedRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
  await db.removeRoom(id)
  return notice
}

/** Asks the service whether a room was closed. */
export const isRoomClosed = ({ http }: Api, id: string): Promise<boolean> =>
  http.getRoomById(id).then(
    () => false,
    (failure) => failure instanceof HttpError && failure.response?.status === 404,
  )
