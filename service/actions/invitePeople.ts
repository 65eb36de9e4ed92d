/*
 * Turns a mixed list of contacts into stored invitations for one room. Each contact is first
 * resolved to an account if there is one, then checked against earlier invitations, members and
 * banned people. Only people with an account are told at once.
 */
import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { acceptSoon } from "../community/answers.ts"
import type { Service } from "../service.ts"
import type { Account, Room } from "../store/records.ts"
import { now } from "../store/store.ts"
import { invitationFor } from "./rooms.ts"

/**
 * `contacts` holds account ids, or phone numbers and e-mail addresses from the address book. Members
 * and people who were invited before are left out.
 */
export const invitePeople = (
  service: Service,
  sender: Account,
  room: Room,
  contacts: readonly string[],
  topicId?: number,
): void => {
  const { store, connections } = service
  for (const contact of contacts) {
    const person = store.accounts.get(Number(contact)) ?? store.accountsByOrigin.get(contact)
    // Stored by origin even if the contact was an id, so an id and the phone number of the same
    // person count as one. The search below runs anew for each contact and also finds invitations
    // from earlier in this call.
    const recipient = person?.authOrigin ?? contact
    const isKnown = [...store.invitations.values()].some(
      (one) => one.roomId === room.id && one.recipient === recipient,
    )
    if (isKnown || (person && [...room.members, ...room.banned].includes(person.id))) continue
    const invitation = {
      id: store.nextId(),
      created: now(),
      senderId: sender.id,
      recipient,
      roomId: room.id,
      ...(topicId && { topicId }),
    }
    store.invitations.set(invitation.id, invitation)
    if (person)
      connections.tell([person.id], () => ({
        event: EventType.INVITATION_CREATED,
        contentType: EventContentType.INVITE,
        data: invitationFor(store, invitation),
      }))
    acceptSoon(service, room, person)
  }
}
