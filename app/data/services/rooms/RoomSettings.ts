/*
 * Changes a room's settings, with the database updated before the service has answered. The
 * toggles derive the new value from the stored room and hand it to `updateRoom`, which shows the
 * change, sends it through `sendRoom` and stores the reply. Link aliases and abuse reports go
 * straight to the service, and these methods store nothing for them.
 */
import type { HttpClient } from "@/data/protocol"
import { type HttpResponse, TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"
import { toggleMuted } from "../preferences/toggleMuted"
import { storeReply } from "../storeReply"
import { withoutUnconfirmed } from "../synchronisation/runningChanges"
import { storeRooms } from "./storeRooms"
import type { RoomChanges } from "./types"

type RoomReply = Awaited<ReturnType<HttpClient["updateRoom"]>>

/** Changes are visible immediately, and undone if the service refuses them. */
export class RoomSettings {
  updateRoom(this: Api, { id, ...changes }: RoomChanges): Promise<RoomReply> {
    const { db } = this
    // The stored room is read when the reply arrives, not before the request, so that
    // `withoutUnconfirmed` also sees what was changed in the meantime.
    return storeReply(
      changeAtOnce(this, "Room", id, changes, () => sendRoom(this, id, changes)),
      ({ data }) => storeRooms(db, [withoutUnconfirmed(db.getById("Room", id), data)]),
    )
  }

  toggleRoomNotificationsPreferences(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    // Thrown at once and not as a rejected promise, because the method isn't async: a `catch()` on
    // the returned promise doesn't see it.
    if (!id) throw new Error("Api::toggleRoomNotificationsPreferences - id is required")
    return toggleMuted(this, "Room", id)
  }

  toggleTopicsCreationRestriction(this: Api, room: RoomChanges): Promise<RoomReply> {
    if (!room.id) throw new Error("Api::toggleTopicsCreationRestriction - id is required")
    const stored = this.db.getById("Room", room.id)
    // The new value stands after the spread, so it wins over one in `room`. A room that isn't
    // stored counts as unrestricted: undefined becomes true.
    return this.updateRoom({
      ...room,
      isTopicCreationRestricted: !stored?.isTopicCreationRestricted,
    })
  }

  toggleRoomPublicity(this: Api, room: RoomChanges): Promise<RoomReply> {
    if (!room.id) throw new Error("Api::toggleRoomPublicity - id is required")
    return this.updateRoom({ ...room, isPublic: !this.db.getById("Room", room.id)?.isPublic })
  }

  toggleComment(this: Api, room: RoomChanges): Promise<RoomReply> {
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

/**
 * Sends the room's texts and picture with every change. They are those of the service, because the
 * stored ones may be outdated, and would undo changes from another device.
 */
const sendRoom = async (
  { http }: Api,
  id: string,
  changes: Omit<RoomChanges, "id">,
): Promise<RoomReply> => {
  const { data } = await within(TIME_TO_ANSWER, http.getRoomById(id))
  const { name, description, image, donationMessage } = data
  const kept = { name, description, image, donationMessage }
  // The caller's changes come last and replace the fetched values: with `{ name: "Boats" }`, the
  // service's description is kept and its name isn't. Each of the two requests has its own time
  // limit, so together they may take twice `TIME_TO_ANSWER`.
  return within(TIME_TO_ANSWER, http.updateRoom(id, { ...kept, ...changes }))
}
