import type { Address, HttpClient, RecordValues, User } from "@/data/protocol"
import { generateId, noop } from "@/foundation"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"

export type UpdateUserLinkAlias = { linkAlias: string; oldUrls?: string[] }

/** The viewer's own profile. */
export class ViewerProfile {
  /**
   * The changes are visible immediately. Setting a name for the first time completes the
   * registration.
   */
  updateProfile(this: Api, changes: RecordValues<User>): ReturnType<HttpClient["updateProfile"]> {
    const { db, currentUser: viewer } = this
    if (!viewer) throw new Error("Api::updateProfile - there is no viewer")
    const hadName = Boolean(viewer.name)
    // The service expects all public fields of the profile, not only the changed ones.
    const visible = Object.fromEntries(VISIBLE.map((field) => [field, viewer[field]]))
    // The service creates the ids of new addresses. Until then they need temporary ids to be
    // stored.
    const added = new Set<string>()
    const addresses = changes.addresses?.map((address) => {
      if (address.id) return address
      const id = generateId()
      added.add(id)
      return { ...address, id }
    })
    const shown = addresses ? { ...changes, addresses } : changes
    const request = changeAtOnce(db, "User", viewer.id, shown, () =>
      this.http.updateProfile({ ...visible, ...changes }),
    )
    request
      .then(({ data }) => {
        db.safeSave("User", data)
        const isNamed = !hadName && Boolean(data.name)
        if (isNamed && this.currentUser === viewer)
          this.emitter.emit("onAuthenticated", viewer, true)
      })
      .catch(noop)
      .then(() => db.deleteByIds("Address", [...added]))
    return request
  }

  updateUserLinkAlias(
    this: Api,
    alias: UpdateUserLinkAlias,
  ): ReturnType<HttpClient["updateUserLinkAlias"]> {
    if (!alias.linkAlias) throw new Error("Api::updateUserLinkAlias - linkAlias is required")
    return this.http.updateUserLinkAlias(alias)
  }

  /** The reply's data is true if the alias is free. */
  checkUserLinkAlias(
    this: Api,
    alias: { linkAlias: string },
  ): ReturnType<HttpClient["checkUserLinkAlias"]> {
    if (!alias.linkAlias) throw new Error("Api::checkUserLinkAlias - linkAlias is required")
    return this.http.checkUserLinkAlias(alias)
  }

  /** Replaces all addresses. */
  putAddress(
    this: Api,
    { userId, addresses }: { userId: string; addresses: RecordValues<Address>[] },
  ): ReturnType<HttpClient["putAddress"]> {
    const { db } = this
    const request = this.http.putAddress(addresses)
    request
      .then(({ data }) => db.safeSave("User", { id: userId, addresses: data ?? [] }))
      .catch(noop)
    return request
  }

  /** Without an address, the service repeats the verification mail to the known one. */
  setEmail(this: Api, email?: string): ReturnType<HttpClient["setEmail"]> {
    return this.http.setEmail(email)
  }
}

const VISIBLE = [
  "name",
  "avatar",
  "about",
  "link",
  "intro",
  "fbProfile",
  "instagramProfile",
  "linkedInProfile",
  "snapchatProfile",
  "twitterProfile",
  "mediumProfile",
  "personalSite",
  "profileLink",
  "numberAvailability",
  "oneOnOneAvailability",
] as const
