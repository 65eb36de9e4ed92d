import type { Api } from "../Api"

/** Sign-in tokens by user id. */
export type StoredAccountsMap = Record<string, string>

/** The accounts among which the viewer switches without signing in again. */
export class StoredAccounts {
  async getStoredAccountsMapper(this: Api): Promise<StoredAccountsMap> {
    throw new Error("not built")
  }
  async syncStoredAccounts(this: Api, _userId: string, _token?: string): Promise<void> {
    throw new Error("not built")
  }
  async addStoredAccount(this: Api, _userId: string, _token: string): Promise<void> {
    throw new Error("not built")
  }
  async deleteStoredAccount(this: Api, _userId: string): Promise<void> {
    throw new Error("not built")
  }
  async deleteStoredAccountsByIds(this: Api, _userIds: readonly string[]): Promise<void> {
    throw new Error("not built")
  }
}
