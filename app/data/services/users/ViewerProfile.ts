import type { Address, HttpClient, RecordValues, User } from "@/data/protocol"
import type { Api } from "../Api"

export type UpdateUserLinkAlias = Parameters<HttpClient["updateUserLinkAlias"]>[0]

/** What the viewer tells about themselves. */
export class ViewerProfile {
  updateProfile(this: Api, _changes: RecordValues<User>): ReturnType<HttpClient["updateProfile"]> {
    throw new Error("not built")
  }
  updateUserLinkAlias(
    this: Api,
    _alias: UpdateUserLinkAlias,
  ): ReturnType<HttpClient["updateUserLinkAlias"]> {
    throw new Error("not built")
  }
  /** The reply's data tells whether the alias is free. */
  checkUserLinkAlias(
    this: Api,
    _alias: { linkAlias: string },
  ): ReturnType<HttpClient["checkUserLinkAlias"]> {
    throw new Error("not built")
  }
  putAddress(
    this: Api,
    _change: { userId: string; addresses: RecordValues<Address>[] },
  ): ReturnType<HttpClient["putAddress"]> {
    throw new Error("not built")
  }
  setEmail(this: Api, _email: string): ReturnType<HttpClient["setEmail"]> {
    throw new Error("not built")
  }
}
