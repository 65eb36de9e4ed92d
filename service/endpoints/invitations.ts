/*
 * Lists, declines and sends invitations to rooms and topics. Stored invitations name their
 * recipient by `authOrigin` and not by account id, so they can also wait for people who have no
 * account yet. Access depends on the side: recipients are matched by their own origin, while
 * sending and listing for a room need the `invite` permission there.
 */
import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { findRoom, findTopic } from "../actions/find.ts"
import { invitePeople } from "../actions/invitePeople.ts"
import { invitationFor } from "../actions/rooms.ts"
import { asId, asTexts } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import type { Call, Endpoints } from "../http/router.ts"
import { invite } from "../permissions.ts"
import { showsOrigin } from "../store/wire.ts"

export const invitations: Endpoints = {
  "GET /v1/invites": ({ service: { store }, account }) =>
    [...store.invitations.values()]
      .filter(({ recipient }) => recipient === account.authOrigin)
      .map((invitation) => invitationFor(store, invitation)),

  "POST /v1/invites/:id/decline": ({ service: { store, connections }, account, params }) => {
    const invitation = store.invitations.get(asId(params.id))
    // An unknown id has no recipient, so it gets the same answer as somebody else's invitation.
    if (invitation?.recipient !== account.authOrigin) throw notFound("Invitation")
    store.invitations.delete(invitation.id)
    // Only the decliner's own connections are told. The invitation is already deleted, but the
    // object at hand still describes it.
    connections.tell([account.id], () => ({
      event: EventType.INVITATION_DECLINED,
      contentType: EventContentType.INVITE,
      data: invitationFor(store, invitation),
    }))
  },

  "POST /v1/rooms/:roomId/invite": (call) => inviteAll(call),
  "POST /v1/rooms/:roomId/topics/:topicId/invite": (call) => inviteAll(call),

  /** Leaves out people whose phone number the user may not see. */
  "GET /v1/rooms/:roomId/invited": ({ service: { store }, account, params }) => {
    const room = findRoom(store, account, params.roomId, invite)
    return [...store.invitations.values()]
      .filter(({ roomId }) => roomId === room.id)
      .filter(({ recipient, senderId }) => {
        const person = store.accountsByOrigin.get(recipient)
        // Somebody without an account has no settings to ask, so only the sender of the invitation
        // sees the number.
        return person ? showsOrigin(account, person) : senderId === account.id
      })
      .map(({ recipient }) => ({ authOrigin: recipient }))
  },
}

const inviteAll = ({ service, account, params, body }: Call) => {
  const room = findRoom(service.store, account, params.roomId, invite)
  // Looking up the topic refuses one that isn't found in this room. Without a topic in the path,
  // the invitation is for the room.
  const topicId = params.topicId && findTopic(service.store, room, params.topicId).id
  invitePeople(service, account, room, asTexts(body.contacts), topicId || undefined)
}
