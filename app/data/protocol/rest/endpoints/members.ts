/*
 * Builds the calls that decide who belongs to a room and in which role, all sent through the
 * `http` client that is passed in. Granting and withdrawing share one address and differ by HTTP
 * method: POST adds an admin, assistant or ban, and DELETE takes it away. A ban or its removal
 * runs the reply through `transformRoomResponse`, while changes of role pass no transform.
 */
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformInvitationsResponse,
  transformInvitedUsersResponse,
  transformRoomResponse,
} from "../replyTransforms"

/** The members of a room and their roles, invitations, and reports of abuse. */
export const memberEndpoints = (http: Http) => ({
  addAdminsByIds: (roomId: string, accounts: string[]) =>
    http.post(path`/rooms/${roomId}/admins`, { accounts }),

  removeAdminsByIds: (roomId: string, accounts: string[]) =>
    http.delete(path`/rooms/${roomId}/admins`, { accounts }),

  addAssistantsByIds: (roomId: string, accounts: string[]) =>
    http.post(path`/rooms/${roomId}/assistants`, { accounts }),

  removeAssistantsByIds: (roomId: string, accounts: string[]) =>
    http.delete(path`/rooms/${roomId}/assistants`, { accounts }),

  banRoomMember: ({ roomId, memberId }: Member) =>
    http.post(path`/rooms/${roomId}/members/${memberId}/ban`, {}, transformRoomResponse),

  unbanRoomMember: ({ roomId, memberId }: Member) =>
    http.delete(path`/rooms/${roomId}/members/${memberId}/ban`, {}, transformRoomResponse),

  getInvitations: () => http.get("/invites", {}, transformInvitationsResponse),

  declineInvitation: (id: string) => http.post(path`/invites/${id}/decline`),

  // A topic id selects the address of the topic, so contacts for room "r1" and topic "t1" go to
  // /rooms/r1/topics/t1/invite. An absent or empty id falls back to /rooms/r1/invite.
  inviteUsersByIds: ({ roomId, topicId, contacts }: Invitation) =>
    http.post(
      topicId ? path`/rooms/${roomId}/topics/${topicId}/invite` : path`/rooms/${roomId}/invite`,
      { contacts },
    ),

  getInvitedUsers: (roomId: string) =>
    http.get(path`/rooms/${roomId}/invited`, {}, transformInvitedUsersResponse),

  reportAbuse: (report: AbuseReport) => http.post("/report/abuse", report),
})

/** Reports a room, or one of its messages. */
export type AbuseReport = {
  /**
   * The compiler enforces only `reason`, so the caller has to fill in the ids that identify what
   * is reported.
   */
  roomId?: string
  topicId?: string
  messageUuid?: string
  /** The name of the selected reason. */
  reason: string
  comment?: string
}
type Member = { roomId: string; memberId: string }
type Invitation = { roomId: string; topicId?: string; contacts: string[] }
