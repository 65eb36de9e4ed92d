import {
  type Address,
  cast,
  type HttpClient,
  PublicProfileServerJSONSchema,
  type RecordValues,
} from "@/data/protocol"
import { generateId } from "@/foundation"
import { TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { changeAtOnce, sendChange } from "../changeAtOnce"
import { storeReply } from "../storeReply"
import { withoutUnconfirmed } from "../synchronisation/runningChanges"
import { StoredBefore } from "../synchronisation/StoredBefore"

export type UpdateUserLinkAlias = { linkAlias: string; oldUrls?: string[] }

type ProfileChanges = Parameters<HttpClient["updateProfile"]>[0]
type ProfileReply = Awaited<ReturnType<HttpClient["updateProfile"]>>
type OwnAddress = NonNullable<ProfileReply["data"]["addresses"]>[number]

/** The viewer's own profile. */
export class ViewerProfile {
  /** Fetches the profile, which the viewer may have changed on another device. */
  async syncProfile(this: Api): Promise<void> {
    const { db, currentUser: viewer } = this
    if (!viewer) return
    const before = new StoredBefore(db, "User", [viewer])
    const { data } = await this.http.getProfile()
    if (data?.id === viewer.id) db.safeSave("User", before.selectCurrent(data))
  }

  /**
   * The changes are visible immediately. Setting a name for the first time completes the
   * registration.
   */
  updateProfile(this: Api, changes: ProfileChanges): Promise<ProfileReply> {
    const { db, currentUser: viewer } = this
    if (!viewer) throw new Error("Api::updateProfile - there is no viewer")
    const hadName = Boolean(viewer.name)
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
    const request = changeAtOnce(this, "User", viewer.id, shown, () => sendProfile(this, changes))
    storeReply(request, ({ data }) => {
      db.safeSave("User", withoutUnconfirmed(viewer, data))
      const isNamed = !hadName && Boolean(data.name)
      if (isNamed && this.currentUser === viewer) this.emitter.emit("onAuthenticated", viewer, true)
    })
    const removeAdded = () => db.deleteByIds("Address", [...added])
    request.then(removeAdded, removeAdded)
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

  /**
   * `change` gets the addresses that the service has now, and returns those that it should have. The
   * stored ones may be outdated, because other devices don't learn of changes at once.
   */
  async changeAddresses(
    this: Api,
    change: (current: readonly OwnAddress[]) => OwnAddress[],
  ): Promise<void> {
    const { currentUser: viewer } = this
    if (!viewer) throw new Error("Api::changeAddresses - there is no viewer")
    const { id: userId } = viewer
    await sendChange(this, "User", userId, async () => {
      const { addresses } = await fetchProfile(this)
      return this.putAddress({ userId, addresses: change(addresses ?? []) })
    })
  }

  /** Replaces all addresses. */
  putAddress(
    this: Api,
    { userId, addresses }: { userId: string; addresses: RecordValues<Address>[] },
  ): ReturnType<HttpClient["putAddress"]> {
    const { db } = this
    return storeReply(this.http.putAddress(addresses), ({ data }) =>
      db.safeSave("User", { id: userId, addresses: data ?? [] }),
    )
  }

  /** Without an address, the service repeats the verification mail to the known one. */
  setEmail(this: Api, email?: string): ReturnType<HttpClient["setEmail"]> {
    return this.http.setEmail(email)
  }
}

/** Merges the changes into the current profile. */
const sendProfile = async (api: Api, changes: ProfileChanges): Promise<ProfileReply> => {
  const current = await fetchProfile(api)
  const visible = cast(PublicProfileServerJSONSchema, current, { dropUndeclared: true })
  return within(TIME_TO_ANSWER, api.http.updateProfile({ ...visible, ...changes }))
}

/**
 * Fetches the profile before a change of it. The stored one may be outdated, and would undo changes
 * from another device: it could even make a hidden phone number public again.
 */
const fetchProfile = async ({ http }: Api): Promise<ProfileReply["data"]> =>
  (await within(TIME_TO_ANSWER, http.getProfile())).data
