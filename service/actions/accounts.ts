import type { Service } from "../service.ts"
import { addUser, newAccount, unfollow } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"
import { welcome } from "./community.ts"

/** Returns the account of a phone number. A new account also gets its own rooms. */
export const openAccount = ({ store }: Service, authOrigin: string): Account => {
  const known = store.accountsByOrigin.get(authOrigin)
  if (known) return known
  const account = addUser(store, authOrigin)
  welcome(store, account)
  return account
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
