import { welcome } from "../community/settle.ts"
import type { Service } from "../service.ts"
import { addUser, newAccount, unfollow } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { joinDirectRooms } from "./rooms.ts"

/** Returns the account of a phone number. A new account also gets its own rooms. */
export const openAccount = (service: Service, authOrigin: string): Account => {
  const { store } = service
  const known = store.accountsByOrigin.get(authOrigin)
  if (known) return known
  const account = addUser(store, authOrigin)
  welcome(store, account)
  joinDirectRooms(service, account)
  joinAppointments(store, account)
  return account
}

/** Gives a new user the appointments to which their phone number was invited. */
const joinAppointments = ({ commerce }: Store, { id, authOrigin }: Account) => {
  for (const appointment of commerce.appointments.values())
    for (const invite of appointment.invites)
      if (invite.invitedUserPhone === authOrigin) {
        Object.assign(invite, { invitedUserId: id, invitedUserPhone: undefined })
        appointment.modified = now()
      }
}

/**
 * Resets an account to its first sign-in. Rooms that other users need remain without this member.
 */
export const resetAccount = ({ store }: Service, account: Account): void => {
  for (const room of [...store.rooms.values()]) {
    if (!room.members.includes(account.id)) continue
    const others = room.members.filter((id) => id !== account.id)
    if (others.every((id) => store.accounts.get(id)?.isSimulated) && !room.discoveryPosition)
      store.removeRoom(room.id)
    else room.members = others
  }
  for (const id of account.followings) unfollow(account, store.accounts.get(id)!)
  const { id, authOrigin, type, salt, followers } = account
  Object.assign(account, newAccount(id, authOrigin, type), { salt, followers })
  for (const invitation of store.invitations.values())
    if (invitation.recipient === authOrigin) store.invitations.delete(invitation.id)
  welcome(store, account)
}
