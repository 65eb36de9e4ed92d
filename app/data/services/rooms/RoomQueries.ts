import type { HttpClient, Room } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import type { PublicRoom } from "./types"

export class RoomQueries {
  getRoom(
    this: Api,
    _options: { id?: string | null; force?: boolean },
  ): ReaderPair<Room, ReturnType<HttpClient["getRoomById"]>> {
    throw new Error("not built")
  }

  /** The newest activity comes first. */
  getRooms(
    this: Api,
    _options?: {
      ids?: readonly string[]
      withNotificationChannel?: boolean
      /** With the rooms that the viewer only looks into. */
      withPicked?: boolean
    },
  ): ReaderPair<Results<Room>> {
    throw new Error("not built")
  }

  searchRooms(this: Api, _options: { searchValue: string }): ReaderPair<Results<Room>> {
    throw new Error("not built")
  }

  /** The viewer's own open rooms, or the public rooms of the user with the id. */
  getPublicRooms(
    this: Api,
    _options?: { id?: string | null },
  ): Promise<Results<Room> | PublicRoom[]> {
    throw new Error("not built")
  }

  getCategories(this: Api): Promise<Awaited<ReturnType<HttpClient["getCategories"]>>["data"]> {
    throw new Error("not built")
  }
}
