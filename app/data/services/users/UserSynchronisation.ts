import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"

/** How people come to this device and stay up to date. */
export class UserSynchronisation {
  updateUserFromEvent(this: Api, _data: unknown): void {
    throw new Error("not built")
  }
  syncUsers(
    this: Api,
    _room: { roomId?: string | null },
  ): ReturnType<HttpClient["syncUsers"]> | Promise<void> {
    throw new Error("not built")
  }
  getUsersByRecipient(
    this: Api,
    _selection: { recipients: string[] },
  ): ReturnType<HttpClient["getUsersByRecipient"]> {
    throw new Error("not built")
  }
  getUsersLastSeen(
    this: Api,
    _selection: { ids: string[] },
  ): ReturnType<HttpClient["getUsersLastSeen"]> {
    throw new Error("not built")
  }
  getUserByName(this: Api, _user: { search: string }): ReturnType<HttpClient["getUserByName"]> {
    throw new Error("not built")
  }
}
