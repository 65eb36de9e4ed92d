import type { Room } from "@/data/protocol"
import { noop } from "@/foundation"
import type { Api } from "../Api"
import { accessOf } from "./accessOf"

/**
 * Fetches the messages of these rooms again if the viewer's access has changed since they were
 * fetched. Call this when rooms have changed. Rooms without fetched messages are skipped: opening
 * them fetches all of them anyway.
 */
export const fetchChangedHistories = (api: Api, ids: Iterable<string>): void => {
  const { db, currentUser } = api
  const hasChanged = (room: Room) =>
    room.synced !== null && room.syncedAccess !== accessOf(room, currentUser?.id)
  for (const id of ids) {
    const room = db.getById("Room", id)
    if (room && hasChanged(room)) api.syncMessages({ roomId: id }).catch(noop)
  }
}
