import type { HttpClient, Room } from "@/data/protocol"
import { EventTypes, RoomType } from "@/foundation"
import { Analytics, ignoreUnreachable } from "@/platform/analytics"
import { getServiceTime, type HttpResponse, isRefusal, isUnreachable } from "@/platform/http"
import type { Api } from "../Api"
import { storeReply } from "../storeReply"
import { fetchJoinedRoom } from "./fetchJoinedRoom"
import { storeRooms } from "./storeRooms"
import type { RoleChange, RoomCreation } from "./types"

/** Creating, joining and leaving rooms, and the roles of their members. */
export class RoomMembership {
  createRoom(this: Api, room: RoomCreation): ReturnType<HttpClient["createRoom"]> {
    const { db } = this
    return storeReply(this.http.createRoom(room), ({ data }) => {
      storeRooms(db, [{ ...data, lastActivity: getServiceTime() }])
      Analytics.logEvent(EventTypes.CREATE_COMMUNITY, room)
      if (room.type !== RoomType.DIRECT) return
      this.syncBlockedUsers()
      this.processDirectRooms([data.id])
    })
  }

  /** Finds the group or channel with this name that the viewer has created since then. */
  async findCreatedRoom(
    this: Api,
    { type, name, since }: Pick<RoomCreation, "type" | "name"> & { since: Date },
  ): Promise<Room | undefined> {
    await this.syncRooms()
    const filter = "creatorId == $0 AND type == $1 AND name == $2 AND created >= $3"
    return this.db
      .getCollection("Room")
      .filtered(filter, this.currentUser?.id ?? "", type, name ?? "", since)
      .at(0)
  }

  /**
   * Resolves once the room is stored. Rejects if the service refuses. If the viewer has joined but the
   * room can't be fetched, that is reported as a background failure.
   */
  async joinRoom(this: Api, { id }: { id: string }): Promise<void> {
    if (!id) throw new Error("Api::joinRoom - id is required")
    await this.http.joinToRoom(id)
    try {
      await fetchJoinedRoom(this, id)
    } catch (failure) {
      ignoreUnreachable("fetch a room that the viewer has joined")(failure)
      if (this.db.connected) this.emitter.emit("onBackgroundFailure", { code: "roomNotFetched" })
    }
  }

  /**
   * Previews a room without joining it. Resolves with false if the service can't answer now. If it
   * refuses, the room isn't stored.
   */
  async peekToRoom(this: Api, { id }: { id: string }): Promise<boolean> {
    if (!id) throw new Error("Api::peekToRoom - id is required")
    const { db } = this
    try {
      const stored = db.getById("Room", id)
      const [{ data: room }, { data: topics }] = await Promise.all([
        stored ? { data: { id, isPeeked: stored.isPeeked } } : this.http.getRoomById(id),
        this.http.getTopics(id),
      ])
      // A member's room may be missing here only because it has not been synchronised yet.
      const isPeeked = room.isPeeked ?? room.type !== RoomType.DIRECT
      const lastActivity = isPeeked ? getServiceTime() : undefined
      storeRooms(db, [{ ...room, topics, isPeeked, lastActivity }])
    } catch (failure) {
      if (!isRefusal(failure)) ignoreUnreachable("preview a room")(failure)
      return !isUnreachable(failure)
    }
    await this.syncUsers({ roomId: id }).catch(ignoreUnreachable("fetch the members of a room"))
    return true
  }

  async leaveRoom(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    if (!id) throw new Error("Api::leaveRoom - id is required")
    const reply = await endMembership(this, id, this.http.leaveRoom(id))
    this.syncBlockedUsers()
    return reply
  }

  async closeRoom(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    if (!id) throw new Error("Api::closeRoom - id is required")
    return endMembership(this, id, this.http.closeRoom(id))
  }

  /** Closes a room that the viewer has created, unless it contains messages. */
  async closeUnusedRoom(this: Api, { id }: { id: string }): Promise<void> {
    const [messages] = this.getLastUserMessages({ roomId: id })
    if (!messages?.length) await this.closeRoom({ id })
  }

  /** Deletes the room from this device only. */
  async removeRoom(this: Api, { id }: { id: string }): Promise<void> {
    if (!id) throw new Error("Api::removeRoom - id is required")
    const { db } = this
    await this.navigateOutsideCurrentRoom(id)
    await db.removeRoom(id)
  }

  /** Rejects if the service refuses. The caller has to tell the user. */
  changeAdmins(this: Api, change: RoleChange): Promise<HttpResponse | undefined> {
    const { addAdminsByIds, removeAdminsByIds } = this.http
    const endpoint = change.isAdd ? addAdminsByIds : removeAdminsByIds
    return change.ids.length ? this.handleChangeRole(endpoint, change, "admins") : nothingToChange()
  }

  /** Rejects if the service refuses. The caller has to tell the user. */
  changeAssistants(this: Api, change: RoleChange): Promise<HttpResponse | undefined> {
    const { addAssistantsByIds, removeAssistantsByIds } = this.http
    const endpoint = change.isAdd ? addAssistantsByIds : removeAssistantsByIds
    return change.ids.length
      ? this.handleChangeRole(endpoint, change, "assistants")
      : nothingToChange()
  }

  handleChangeRole(
    this: Api,
    endpoint: HttpClient["addAdminsByIds"],
    { roomId, ids, isAdd }: RoleChange,
    role: "admins" | "assistants",
  ): ReturnType<HttpClient["addAdminsByIds"]> {
    const { db } = this
    return storeReply(endpoint(roomId, ids), () => {
      const room = db.getById("Room", roomId)
      if (!room) return
      const others = room[role].filter((id) => !ids.includes(id))
      db.safeSave("Room", { id: roomId, [role]: isAdd ? [...others, ...ids] : others })
    })
  }

  banMember(
    this: Api,
    { roomId, memberId }: { roomId: string; memberId: string },
  ): ReturnType<HttpClient["banRoomMember"]> {
    if (!roomId) throw new Error("Api::banMember - roomId is required")
    if (!memberId) throw new Error("Api::banMember - memberId is required")
    const { db } = this
    return storeReply(this.http.banRoomMember({ roomId, memberId }), ({ data }) =>
      storeRooms(db, [data]),
    )
  }

  unbanMember(
    this: Api,
    { roomId, memberId }: { roomId: string; memberId: string },
  ): ReturnType<HttpClient["unbanRoomMember"]> {
    if (!roomId) throw new Error("Api::unbanMember - roomId is required")
    if (!memberId) throw new Error("Api::unbanMember - memberId is required")
    const { db } = this
    return storeReply(this.http.unbanRoomMember({ roomId, memberId }), ({ data }) =>
      storeRooms(db, [data]),
    )
  }

  /** Joins every direct room that the viewer is invited to. */
  async joinToDirectRoomsByInvitations(this: Api): Promise<void> {
    await this.http.joinToDirectRoomsByInvitations()
  }

  /** Fetches the viewer's room for talking to the support team. */
  supportRooms(this: Api): ReturnType<HttpClient["supportRooms"]> {
    const { db } = this
    const lastActivity = getServiceTime()
    return storeReply(this.http.supportRooms(), ({ data }) =>
      storeRooms(db, [{ ...data, lastActivity }]),
    )
  }
}

/** Closes the screens of the room during the request, and deletes the room once both are done. */
const endMembership = async (
  api: Api,
  id: string,
  request: Promise<HttpResponse>,
): Promise<HttpResponse> => {
  const { db, leaving } = api
  leaving.add(id)
  try {
    const [reply] = await Promise.all([request, api.navigateOutsideCurrentRoom(id)])
    await db.removeRoom(id)
    return reply
  } finally {
    leaving.delete(id)
  }
}

const nothingToChange = async (): Promise<undefined> => undefined
