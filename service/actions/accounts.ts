import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import type { Service } from "../service.ts"
import { addUser } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"
import { userFor } from "../store/wire.ts"

/** The account of whoever signs in with this number; the first time it comes with a community. */
export const openAccount = ({ store }: Service, authOrigin: string): Account =>
  store.accountsByOrigin.get(authOrigin) ?? addUser(store, authOrigin)

/** Everyone who shares a room with this person sees the change at once. */
export const tellProfileChanged = ({ store, connections }: Service, account: Account): void => {
  const audience = new Set(store.roomsOf(account.id).flatMap(({ members }) => members))
  connections.tell(audience.add(account.id), (viewer) => ({
    event: EventType.PROFILE_CHANGED,
    contentType: EventContentType.PROFILE,
    data: userFor(store, viewer, account),
  }))
}
