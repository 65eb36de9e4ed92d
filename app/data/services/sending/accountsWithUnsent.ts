import { Query } from "@/data/protocol"
import { SharedStorage, STORAGE_KEY_UNSENT, UNCONFIRMED_STATES } from "@/foundation"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"

/** Whether one of the accounts has messages or drafts that are only stored on this device. */
export const hasUnsent = async (api: Api, userIds: readonly string[]): Promise<boolean> => {
  const noted = (await SharedStorage.getItem(STORAGE_KEY_UNSENT)) ?? []
  const viewerId = api.currentUser?.id
  return userIds.some((id) => (id === viewerId ? isUnsentStored(api) : noted.includes(id)))
}

/**
 * Remembers whether an account has unsent messages. This is called when the account is closed,
 * because its records can't be read afterwards.
 */
export const noteUnsent = (api: Api, userId: string): Promise<void> => {
  const isUnsent = isUnsentStored(api)
  return changeNote((ids) => [...ids.filter((id) => id !== userId), ...(isUnsent ? [userId] : [])])
}

export const forgetUnsent = (userId: string): Promise<void> =>
  changeNote((ids) => ids.filter((id) => id !== userId))

const isUnsentStored = ({ db }: Api): boolean =>
  db.getCollection("Message").filtered(Query.OR("state", UNCONFIRMED_STATES)).length > 0

const changeNote = (change: (ids: string[]) => string[]): Promise<void> =>
  inTurn(STORAGE_KEY_UNSENT, async () => {
    const ids = (await SharedStorage.getItem(STORAGE_KEY_UNSENT)) ?? []
    await SharedStorage.setItem(STORAGE_KEY_UNSENT, change(ids))
  })
