import { Query, type RecordValues, type Room } from "@/data/protocol"
import { noop } from "@/foundation"
import type { Api } from "../Api"
import { storeUsers } from "../users/storeUsers"

/** Gives direct rooms the name and picture of the other person: all of them, or those named. */
export const nameDirectRooms = async (api: Api, ids?: readonly string[]): Promise<void> => {
  const { db, currentUser } = api
  const condition = ids ? ` AND (${Query.OR("id", ids)})` : ""
  const people = new Map<string, string>()
  for (const room of db.getCollection("Room").filtered(`type == "DIRECT"${condition}`)) {
    const other = otherMember(room, currentUser?.id)
    if (other) people.set(room.id, other)
  }
  // One request for all who are not known yet: there may be hundreds after signing in.
  const unknown = [...new Set(people.values())].filter((userId) => !db.getById("User", userId))
  if (unknown.length) {
    const request = api.http.getUsersByIds(unknown)
    await request.then(({ data }) => storeUsers(db, data)).catch(noop)
  }

  const changes: RecordValues<Room>[] = []
  for (const [id, userId] of people) {
    const user = db.getById("User", userId)
    const room = db.getById("Room", id)
    if (!user || !room) continue
    const { visibleAs: name, avatar: image } = user
    if (room.name !== name || room.image !== image) changes.push({ id, name, image })
  }
  if (changes.length) db.safeSave("Room", changes)
}

const otherMember = (
  { members, creatorId }: Pick<Room, "members" | "creatorId">,
  viewerId: string | undefined,
): string | undefined => [...members, creatorId].find((id) => id && id !== viewerId)
