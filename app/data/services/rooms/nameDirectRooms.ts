import { Query, type RecordValues, type Room } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { storeUsers } from "../users/storeUsers"

/**
 * Gives direct rooms the name and picture of the other user. Without ids, all direct rooms are
 * updated and everybody whom the list of rooms names is fetched, because they may have changed while
 * the client was offline.
 */
export const nameDirectRooms = async (api: Api, ids?: readonly string[]): Promise<void> => {
  const { db } = api
  const others = [...findOthers(api, ids).values()]
  const wanted = ids
    ? others.filter((userId) => !db.getById("User", userId))
    : [...new Set([...others, ...findAuthors(api)])]
  // Fetch all users with one request: after signing in there may be hundreds.
  if (wanted.length) {
    const request = api.http.getUsersByIds(wanted)
    await request
      .then(({ data }) => storeUsers(db, data))
      .catch(ignoreUnreachable("fetch the people of the direct rooms"))
  }
  if (db.connected) takeNames(api, ids)
}

/** Like `nameDirectRooms`, but only with the stored users. */
export const takeNames = (api: Api, ids?: readonly string[]): void => {
  const { db } = api
  const changes: RecordValues<Room>[] = []
  for (const [room, userId] of findOthers(api, ids)) {
    const user = db.getById("User", userId)
    if (!user) continue
    const { visibleAs: name, avatar: image } = user
    if (room.name !== name || room.image !== image) changes.push({ id: room.id, name, image })
  }
  if (changes.length) db.safeSave("Room", changes)
}

/** The authors of the last messages. */
const findAuthors = ({ db }: Api): string[] =>
  [...db.getCollection("Room")].flatMap(({ lastMessage }) => lastMessage?.creatorId ?? [])

/** Returns the id of the other user for each direct room. */
const findOthers = ({ db, currentUser }: Api, ids?: readonly string[]): Map<Room, string> => {
  const condition = ids ? ` AND (${Query.OR("id", ids)})` : ""
  const others = new Map<Room, string>()
  for (const room of db.getCollection("Room").filtered(`type == "DIRECT"${condition}`)) {
    const other = [...room.members, room.creatorId].find((id) => id && id !== currentUser?.id)
    if (other) others.set(room, other)
  }
  return others
}
