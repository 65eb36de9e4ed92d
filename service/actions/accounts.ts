import { RoomType } from "../../app/foundation/constants/enums.ts"
import type { Service } from "../service.ts"
import { addUser, newAccount } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"

/** The account of whoever signs in with this number; the first time it comes with a community. */
export const openAccount = ({ store }: Service, authOrigin: string): Account =>
  store.accountsByOrigin.get(authOrigin) ?? addUser(store, authOrigin)

/** Forgets the account's rooms, marks and profile; shared rooms only lose the member. */
export const resetAccount = ({ store }: Service, account: Account): void => {
  for (const room of [...store.rooms.values()]) {
    if (!room.members.includes(account.id)) continue
    if (room.creatorId === account.id || room.type === RoomType.DIRECT) store.removeRoom(room.id)
    else room.members = room.members.filter((id) => id !== account.id)
  }
  const { id, authOrigin, type } = account
  Object.assign(account, newAccount(id, authOrigin, type), { salt: account.salt })
}
