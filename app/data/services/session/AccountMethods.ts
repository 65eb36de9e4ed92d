import { DatabaseClient } from "@/data/protocol"
import { SharedStorage, STORAGE_KEY_AUTH, Storage } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { DatabaseOpeningError } from "@/platform/database"
import { deleteFile } from "@/platform/files"
import type { Api } from "../Api"
import { folderOf } from "../files/mediaCache"
import { forgetUnsent, hasUnsent } from "../sending/accountsWithUnsent"
import { askService, isTokenRefused } from "./reach"

/** Switching between the accounts on this device, and logging out of them. */
export class AccountMethods {
  /**
   * Opens another account. If this fails, the current account stays open or opens at the next
   * start. After a `DatabaseOpeningError` "busy", the next start opens the chosen account, so that
   * the user can take it over from the other tab. Does nothing if the user has given up before the
   * service answers.
   */
  async switchAccount(this: Api, userId: string, isWanted = () => true): Promise<void> {
    const token = (await this.getStoredAccountsMapper())[userId]
    if (!token) return this.destroySession("partial")
    // An account can't be opened without the service, so only leave the current one after it has
    // answered.
    const refusal = await askService(this, `Basic ${token}`)
    if (isTokenRefused(refusal)) await this.deleteStoredAccount(userId)
    if (!isWanted()) return
    if (refusal) throw refusal
    const current = await SharedStorage.getItem(STORAGE_KEY_AUTH)
    await this.destroySession(false)
    try {
      await this.initSession({ token })
    } catch (failure) {
      const isBusy = failure instanceof DatabaseOpeningError && failure.code === "busy"
      if (current && !isBusy) await SharedStorage.setItem(STORAGE_KEY_AUTH, current)
      throw failure
    }
  }

  /**
   * Removes the accounts and all their data from this device. If the current account is among them,
   * the next one that the service accepts opens. Fails when that one can't be opened now; the next
   * start tries again.
   */
  async logOutAccounts(this: Api, userIds: readonly string[]): Promise<void> {
    const viewerId = this.currentUser?.id
    const accounts = await this.getStoredAccountsMapper()
    const remaining = Object.entries(accounts).filter(([id]) => !userIds.includes(id))
    const isLeaving = viewerId !== undefined && userIds.includes(viewerId)
    for (const id of userIds) DatabaseClient.planDeletion(id)
    await this.deleteStoredAccountsByIds(userIds)
    const deletions = userIds.filter((id) => id !== viewerId).map(deleteAccount)
    if (isLeaving && remaining.length) {
      // If the client is closed during the next steps, it must not open the deleted account again.
      await SharedStorage.setItem(STORAGE_KEY_AUTH, remaining[0]![1])
      await this.destroySession(false)
      deletions.push(deleteAccount(viewerId))
    }
    await Promise.all(deletions)
    if (!isLeaving) return
    for (const [id, token] of remaining) {
      try {
        return await this.initSession({ token })
      } catch (failure) {
        if (!isTokenRefused(failure)) throw failure
        await this.deleteStoredAccount(id)
      }
    }
    if (this.authenticated) return this.destroySession(true)
    // The refused accounts may have unsent messages. Only delete what belongs to no account.
    await SharedStorage.removeItem(STORAGE_KEY_AUTH)
    await Storage.clear()
  }

  /** Whether one of the accounts has messages that are only stored on this device. */
  hasUnsentMessages(this: Api, userIds: readonly string[]): Promise<boolean> {
    return hasUnsent(this, userIds)
  }
}

/** Deletes what is stored of an account that is not open. */
const deleteAccount = async (userId: string): Promise<void> => {
  await Promise.all([
    DatabaseClient.deleteStored(userId).catch(reporting("delete the database of an account")),
    deleteFile(folderOf(userId)).catch(reporting("delete the files of an account")),
    forgetUnsent(userId).catch(reporting("forget the unsent messages of an account")),
  ])
}
