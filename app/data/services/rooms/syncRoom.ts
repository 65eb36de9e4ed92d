import type { HttpClient } from "@/data/protocol"
import { RoomType } from "@/foundation"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { fetchChangedHistories } from "../synchronisation/changedHistories"
import { rememberRooms } from "./currentRooms"
import { loseRoom } from "./loseRoom"
import { saveRecords, takeApart } from "./storeRooms"

export type RoomReply = Awaited<ReturnType<HttpClient["getRoomById"]>>

/**
 * Fetches and stores a single room. If the viewer only previews it and it was closed or made private,
 * its screens close. The service sends no events about such rooms.
 */
export const syncRoom = async (api: Api, id: string): Promise<RoomReply> => {
  const { db } = api
  const room = db.getById("Room", id)
  const before = rememberRooms(db, room ? [room] : [])
  const reply = await api.http.getRoomById(id).catch(async (failure) => {
    const preview = db.getById("Room", id)
    if (preview?.isPeeked && isGone(failure)) await loseRoom(api, preview, () => true)
    throw failure
  })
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

const isGone = (failure: unknown): boolean => {
  if (!(failure instanceof HttpError)) return false
  const { status = 0, data } = failure.response ?? {}
  // A text is the page of a network that blocks the service.
  return [403, 404].includes(status) && !(typeof data === "string" && data)
}
