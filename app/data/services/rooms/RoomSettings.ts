import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"
import { toggleMuted } from "../preferences/toggleMuted"
import { storeReply } from "../storeReply"
import { storeRooms } from "./storeRooms"
import type { RoomChanges } from "./types"

/** Changes are visible immediately, and undone if the service refuses them. */
export class RoomSettings {
  updateRoom(this: Api, { id, ...changes }: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    const { db } = this
    const room = db.getById("Room", id)
    const kept = room && {
      name: room.name,
      description: room.description,
      image: room.image,
      donationMessage: room.donationMessage,
    }
    return storeReply(
      changeAtOnce(db, "Room", id, changes, () =>
        this.http.updateRoom(id, { ...kept, ...changes }),
      ),
      ({ data }) => storeRooms(db, [data]),
    )
  }

  toggleRoomNotificationsPreferences(
    this: Api,
    { id }: { id: string },
  ): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> {
    if (!id) throw new Error("Api::toggleRoomNotificationsPreferences - id is required")
    return toggleMuted(this, "Room", id)
  }

  toggleTopicsCreationRestriction(
    this: Api,
    room: RoomChanges,
  ): ReturnType<HttpClient["updateRoom"]> {
    if (!room.id) throw new Error("Api::toggleTopicsCreationRestriction - id is required")
    const stored = this.db.getById("Room", room.id)
    return this.updateRoom({
      ...room,
      isTopicCreationRestricted: !stored?.isTopicCreationRestricted,
    })
  }

  toggleRoomPublicity(this: Api, room: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    if (!room.id) throw new Error("Api::toggleRoomPublicity - id is required")
    return this.updateRoom({ ...room, isPublic: !this.db.getById("Room", room.id)?.isPublic })
  }

  toggleComment(this: Api, room: RoomChanges): ReturnType<HttpClient["updateRoom"]> {
    if (!room.id) throw new Error("Api::toggleComment - id is required")
    return this.updateRoom({ ...room, commentsOn: !this.db.getById("Room", room.id)?.commentsOn })
  }

  updateRoomLinkAlias(
    this: Api,
    alias: { roomId: string; linkAlias: string; oldUrls?: string[] },
  ): ReturnType<HttpClient["updateRoomLinkAlias"]> {
    if (!alias.linkAlias) throw new Error("Api::updateRoomLinkAlias - linkAlias is required")
    return this.http.updateRoomLinkAlias(alias)
  }

  /** The reply's data is true if the alias is free. */
  checkRoomLinkAlias(
    this: Api,
    alias: { roomId: string; linkAlias: string },
  ): ReturnType<HttpClient["checkRoomLinkAlias"]> {
    if (!alias.roomId) throw new Error("Api::checkRoomLinkAlias - roomId is required")
    if (!alias.linkAlias) throw new Error("Api::checkRoomLinkAlias - linkAlias is required")
    return this.http.checkRoomLinkAlias(alias)
  }

  reportAbuse(
    this: Api,
    report: Parameters<HttpClient["reportAbuse"]>[0],
  ): ReturnType<HttpClient["reportAbuse"]> {
    return this.http.reportAbuse(report)
  }
}
