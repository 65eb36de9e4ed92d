import { SharedStorage, STORAGE_KEY_AUTH, Storage } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { DatabaseOpeningError } from "@/platform/database"
import type { Api } from "../Api"
import { hasUnsent } from "../sending/accountsWithUnsent"
import { askService, isTokenRefused } from "./reach"
import { planRemoval, removeAccounts } from "./removeAccounts"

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
    const isLeaving = viewerId !== undefined && userIds.includes(viewerId)
    const accounts = Object.entries(await this.getStoredAccountsMapper())
    const remaining = accounts.filter(([id]) => !userIds.includes(id))
    const removed = await planRemoval(this, userIds)
    if (isLeaving) await this.destroySession(remaining.length ? false : "partial")
    await this.sessionQueue
      .run(`remove ${userIds}`, () => removeAccounts(this, removed))
      .catch(reporting("delete the data of an account"))
    if (!isLeaving) return
    for (const [id, token] of remaining) {
      try {
        return await this.initSession({ token })
      } catch (failure) {
        if (!isTokenRefused(failure)) throw failure
        await this.deleteStoredAccount(id)
      }
    }
    // The refused accounts may have unsent messages. Only delete what belongs to no account.
    await SharedStorage.removeItem(STORAGE_KEY_AUTH)
    await Storage.clear()
  }

  /** Whether one of the accounts has messages that are only stored on this device. */
  hasUnsentMessages(this: Api, userIds: readonly string[]): Promise<boolean> {
    return hasUnsent(this, userIds)
  }
}
