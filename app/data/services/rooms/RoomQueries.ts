import { type HttpClient, Query, type Room } from "@/data/protocol"
import { RoomType } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import type { RoomReply } from "./syncRoom"
import type { PublicRoom } from "./types"

export class RoomQueries {
  getRoom(
    this: Api,
    { id, force = false }: { id?: string | null; force?: boolean },
  ): ReaderPair<Room, Promise<RoomReply>> {
    if (!id) return []
    const room = this.db.getById("Room", id)
    return room && !force ? [room] : [room, () => this.syncRoom({ id })]
  }

  /** The rooms with the latest activity come first. */
  getRooms(
    this: Api,
    {
      ids,
      withNotificationChannel = false,
      withPicked = false,
    }: {
      ids?: readonly string[]
      withNotificationChannel?: boolean
      /** Include rooms that the viewer previews without being a member. */
      withPicked?: boolean
    } = {},
  ): ReaderPair<Results<Room>> {
    if (ids?.length === 0) return []
    const conditions = [
      'type != "PRIVATE"',
      !withNotificationChannel && 'type != "NOTIFICATION_CHANNEL"',
      !withPicked && "isPeeked != true",
      ids && `(${Query.OR("id", ids)})`,
    ]
    const filter = `${conditions.filter(Boolean).join(" AND ")} SORT(lastActivity DESC)`
    return [this.db.getCollection("Room").filtered(filter)]
  }

  /** The viewer's chat with one other user. There is none while the viewer blocks them. */
  getDirectRoom(this: Api, { userId }: { userId: string }): Room | undefined {
    const rooms = this.db.getCollection("Room").filtered("type == $0", RoomType.DIRECT)
    return [...rooms].find(({ members, isPeeked }) => !isPeeked && members.includes(userId))
  }

  searchRooms(this: Api, { searchValue }: { searchValue: string }): ReaderPair<Results<Room>> {
    const rooms = this.db.fullTextSearch({
      collection: "Room",
      fieldNames: ["name"],
      searchValue,
      additionalQuery:
        'AND type != "DIRECT" AND type != "PRIVATE" AND isPeeked != true SORT(lastActivity DESC)',
    })
    return [rooms]
  }

  /** The open rooms that the viewer created, whether or not their profile lists them. */
  getOwnRooms(this: Api): ReaderPair<Results<Room>> {
    return [
      this.db
        .getCollection("Room")
        .filtered(
          "creatorId == $0 AND opened == true SORT(lastActivity DESC)",
          this.currentUser?.id ?? "",
        ),
    ]
  }

  /** The rooms that another user's profile lists. */
  async fetchPublicRooms(this: Api, { id }: { id: string }): Promise<readonly PublicRoom[]> {
    return (await this.http.getPublicRooms(id)).data
  }

  /** No screen uses this. */
  getCategories(
    this: Api,
  ): Promise<NonNullable<Awaited<ReturnType<HttpClient["getCategories"]>>["data"]>> {
    return this.http.getCategories().then(({ data }) => data ?? [], nothing)
  }
}

const nothing = (): never[] => []
