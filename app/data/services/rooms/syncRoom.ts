import type { HttpClient } from "@/data/protocol"
import { RoomType } from "@/foundation"
import type { Api } from "../Api"
import { fetchChangedHistories } from "../synchronisation/changedHistories"
import { rememberRooms } from "./currentRooms"
import { loseRoom } from "./loseRoom"
import { saveRecords, takeApart } from "./storeRooms"

export type RoomReply = Awaited<ReturnType<HttpClient["getRoomById"]>>

/** Fetches and stores a single room. */
export const syncRoom = async (api: Api, id: string): Promise<RoomReply> => {
  const { db } = api
  const room = db.getById("Room", id)
  const before = rememberRooms(db, room ? [room] : [])
  const reply = await api.http.getRoomById(id)
  const { data } = reply
  if (!data) return reply
  const current = before.selectCurrent(takeApart(data))
  const stored = db.getById("Room", id)
  const isBanned = data.banned?.includes(api.currentUser?.id ?? "")
  if (stored && !stored.isPeeked && current?.room.isPeeked && !isBanned) {
    // The viewer has left the room on another device. If the answer were stored, the room would become
    // a preview, which the synchronisation of all rooms doesn't delete.
    await loseRoom(api, stored, () => false)
    return reply
  }
  if (current) db.safeBulkSave(() => saveRecords(db, [current]))
  fetchChangedHistories(api, [data.id])
  if (data.type === RoomType.DIRECT) api.processDirectRooms([data.id])
  return reply
}
