import type { HttpClient, HttpResponse } from "@/data/protocol"
import type { Api } from "../Api"
import type { RoleChange, RoomCreation } from "./types"

/** Who belongs to a room, and as what. */
export class RoomMembership {
  createRoom(this: Api, _room: RoomCreation): ReturnType<HttpClient["createRoom"]> {
    throw new Error("not built")
  }

  /** Resolves once the room is here; fails when the service refuses. */
  joinRoom(this: Api, _room: { id: string }): Promise<void> {
    throw new Error("not built")
  }

  /** Looks into a room without becoming a member. It never fails. */
  peekToRoom(this: Api, _room: { id: string }): Promise<void> {
    throw new Error("not built")
  }

  leaveRoom(this: Api, _room: { id: string }): Promise<HttpResponse> {
    throw new Error("not built")
  }

  closeRoom(this: Api, _room: { id: string }): Promise<HttpResponse> {
    throw new Error("not built")
  }

  /** From this device alone. */
  removeRoom(this: Api, _room: { id: string }): Promise<void> {
    throw new Error("not built")
  }

  changeAdmins(this: Api, _change: RoleChange): Promise<unknown> {
    throw new Error("not built")
  }

  changeAssistants(this: Api, _change: RoleChange): Promise<unknown> {
    throw new Error("not built")
  }

  handleChangeRole(
    this: Api,
    _endpoint: HttpClient["addAdminsByIds"],
    _change: RoleChange,
    _role: "admins" | "assistants",
  ): ReturnType<HttpClient["addAdminsByIds"]> {
    throw new Error("not built")
  }

  banMember(
    this: Api,
    _member: { roomId: string; memberId: string },
  ): ReturnType<HttpClient["banRoomMember"]> {
    throw new Error("not built")
  }

  unbanMember(
    this: Api,
    _member: { roomId: string; memberId: string },
  ): ReturnType<HttpClient["unbanRoomMember"]> {
    throw new Error("not built")
  }

  /** Joins every direct room that the viewer is invited to. */
  joinToDirectRoomsByInvitations(this: Api): Promise<void> {
    throw new Error("not built")
  }

  /** Opens the viewer's room with the support. */
  supportRooms(this: Api): ReturnType<HttpClient["supportRooms"]> {
    throw new Error("not built")
  }
}
