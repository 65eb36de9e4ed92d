import { Analytics, ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { forgetRoom } from "../synchronisation/marks"

/** Fetches a room that the viewer has just joined. */
export const fetchJoinedRoom = async (api: Api, id: string): Promise<void> => {
  const { db } = api
  // The service then sends the whole room, which marks it as one of the viewer's rooms.
  db.safeBulkSave(() => forgetRoom(db, id))
  await api.syncRooms()
  db.deleteObject(db.getCollection("Invitation").filtered("roomId == $0", id))
  const chat = api.syncRoomChat().catch(ignoreUnreachable("fetch the open chat"))
  await Promise.all([api.syncBlockedUsers(), chat])
  api.processDirectRooms([id])
  Analytics.logJoinRoom({ roomId: id })
}
