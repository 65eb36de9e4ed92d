import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import type { RoomChanges } from "./types"

/** Changes show at once and are taken back when the service refuses them. */
export class RoomSettings {
  updateRoom(this: Api, _changes: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    throw new Error("not built")
  }

  toggleRoomNotificationsPreferences(
    this: Api,
    _room: { id: string },
  ): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> {
    throw new Error("not built")
  }

  toggleTopicsCreationRestriction(
    this: Api,
    _room: RoomChanges,
  ): ReturnType<HttpClient["updateRoom"]> {
    throw new Error("not built")
  }

  toggleRoomPublicity(this: Api, _room: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    throw new Error("not built")
  }

  toggleComment(this: Api, _room: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    throw new Error("not built")
  }

  updateRoomLinkAlias(
    this: Api,
    _alias: { roomId: string; linkAlias: string; oldUrls?: string[] },
  ): ReturnType<HttpClient["updateRoomLinkAlias"]> {
    throw new Error("not built")
  }

  /** The reply's data tells whether the alias is free. */
  checkRoomLinkAlias(
    this: Api,
    _alias: { roomId: string; linkAlias: string },
  ): ReturnType<HttpClient["checkRoomLinkAlias"]> {
    throw new Error("not built")
  }

  reportAbuse(this: Api, _report: object): ReturnType<HttpClient["reportAbuse"]> {
    throw new Error("not built")
  }
}
