import type { Room } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { accessOf } from "./accessOf"

/**
 * Fetches the messages of these rooms again if the viewer's access has changed since they were
 * fetched. Call this when rooms have changed. Rooms without fetched messages are skipped: opening
 * them fetches all of them anyway.
 */
export const fetchChangedHistories = (api: Api, ids: Iterable<string>): void => {
  const { db, currentUser } = api
  for (const id of ids) {
    const room = db.getById("Room", id)
    if (!room?.synced) continue
    const access = accessOf(room, currentUser?.id)
    // The service refuses banned users.
    if (access === "none" || access === room.syncedAccess || access === requested.get(room))
      continue
    requested.set(room, access)
    // Otherwise the open chat would wait for the messages of another room.
    const isInBackground = api.shownChat?.roomId !== id
    api.syncMessages({ roomId: id, isInBackground }).catch((error) => {
      ignoreUnreachable("fetch the messages of a room")(error)
      requested.delete(room)
    })
  }
}

/**
 * The access for which the messages were last requested here. One change of a room is often reported
 * several times, before its long history is stored.
 */
const requested = new WeakMap<Room, string>()
