/*
 * Answers requests about the viewer's own account and about other people, working directly on the
 * account records in the store. Changes follow one pattern: read the body, refuse bad or taken
 * values, write to the record, and set `modified` where the account's own data changed. Several
 * changes are then passed on through `tellProfile` or `tellDevices`. Uniqueness of e-mail
 * addresses and link aliases rests on the checks here, which compare with all other accounts
 * before writing.
 */
import { UserType } from "../../app/foundation/constants/enums.ts"
import { tellDevices, tellProfile } from "../actions/tell.ts"
import { checkFiles } from "../files/checkFiles.ts"
import { asFields, asId, asIds, asList, asText, asTexts, type Fields } from "../http/fields.ts"
import { page } from "../http/page.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import { type Endpoints, forGuests } from "../http/router.ts"
import { follow, GUEST, unfollow } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { userFor } from "../store/wire.ts"

/** The viewer's own account. */
export const accounts: Endpoints = {
  "GET /v1/accounts/profile": ({ account }) => userFor(account, account),

  "PUT /v1/accounts/profile": ({ service, account, body }) => {
    const { store } = service
    const email = asText(body.email)
    // An empty e-mail address isn't compared, so users without one don't block each other.
    if (email && isTaken(store, account, (other) => other.profile.email === email))
      throw badRequest("This e-mail address is in use", "EMAIL_DUPLICATE_EXCEPTION")
    // A body without `name` yields the current name, which then passes the test below because it
    // is unchanged. So an account that has no name yet can still save its other fields.
    const name = "name" in body ? asText(body.name) : asText(account.profile.name)
    // A new user may save other fields before choosing a name.
    if (name !== asText(account.profile.name) && !/^.{1,50}$/su.test(name))
      throw badRequest("A name has 1 to 50 characters")
    // The e-mail, name and file checks come before the first write, so that none of them can
    // refuse a profile that is already half changed.
    checkFiles(body)
    // Only listed fields that are present in the body are copied. A missing field keeps its value,
    // and unlisted ones such as `emailVerified` are ignored here.
    for (const field of PROFILE_FIELDS) if (field in body) account.profile[field] = body[field]
    if ("addresses" in body)
      account.profile.addresses = readAddresses(store, account, body.addresses)
    if (email) account.profile.emailVerified = false
    // A missing type, or one that users can't choose, leaves the account's type as it was.
    account.type = CHOSEN_TYPES.find((type) => type === body.type) ?? account.type
    account.modified = now()
    tellProfile(service, account)
    return userFor(account, account)
  },

  "GET /v1/accounts/profile/alias": ({ service, account, query }) =>
    isAliasFree(service.store, account, query.get("linkAlias") ?? ""),

  "PUT /v1/accounts/profile/alias": ({ service, account, body }) => {
    const alias = asText(body.linkAlias)
    if (!LINK_ALIAS.test(alias)) throw badRequest("This link can't be used")
    // The pattern has been tested above, so this can fail only because another user has the alias.
    // Testing in this order gives the two cases different messages.
    if (!isAliasFree(service.store, account, alias)) throw badRequest("This link is taken")
    account.linkAlias = alias
    account.modified = now()
    tellProfile(service, account)
  },

  "PUT /v1/accounts/addresses": ({ service, account, body }) => {
    account.profile.addresses = readAddresses(service.store, account, body.addresses)
    account.modified = now()
    return account.profile.addresses
  },

  /** Without an address, the confirmation is sent again to the known one. */
  "POST /v1/accounts/email": ({ service, account, body }) => {
    if (!("email" in body) && account.profile.email) return
    const email = asText(body.email)
    // Asks only for an "@" with something on both sides and no white space, so "a@b" passes.
    if (!/^\S+@\S+$/.test(email)) throw badRequest("This is not an e-mail address")
    if (isTaken(service.store, account, (other) => other.profile.email === email))
      throw badRequest("This e-mail address is in use", "EMAIL_DUPLICATE_EXCEPTION")
    account.profile.email = email
    account.profile.emailVerified = false
    account.modified = now()
  },

  "GET /v1/encryption-salt": ({ account }) => account.salt,

  "GET /v1/accounts/pin": () => false,
  "POST /v1/accounts/pin": () => undefined,
  "POST /v1/accounts/referrals": () => undefined,
  "POST /v1/accounts/advertisements": () => undefined,
  "GET /v1/specialization": () => SPECIALIZATIONS,

  "POST /v1/devices/subscribe": ({ device, body }) => {
    const token = asText(body.token)
    if (!token) throw badRequest("token is required")
    device!.pushToken = token
  },
  "POST /v1/devices/logout": ({ device }) => {
    // Clears just the push token; `subscribe` can set a new one later.
    device!.pushToken = undefined
  },
}

/** Other users. */
export const people: Endpoints = {
  "POST /v1/accounts": forGuests(({ service: { store }, account, body }) => {
    // All guests share this account, so nothing may be stored on it.
    const contacts = account === GUEST ? [] : asTexts(body.contacts)
    // Contacts are remembered even when nobody with that origin has an account yet.
    for (const contact of contacts) account.knownOrigins.add(contact)
    // The set compares account objects, so somebody found both by id and by contact is answered
    // once. Unknown ids and contacts become a single undefined entry, which the last step drops.
    const found = new Set([
      ...asIds(body.ids).map((id) => store.accounts.get(id)),
      ...contacts.map((contact) => store.accountsByOrigin.get(contact)),
    ])
    return [...found].flatMap((other) => (other ? [userFor(account, other)] : []))
  }),

  "GET /v1/accounts/zek": ({ service: { store }, account, query }) =>
    userFor(account, requireUser(store.accountsByOrigin.get(query.get("username") ?? ""))),

  "GET /v1/accounts/:id": forGuests(({ service: { store }, account, params }) =>
    userFor(account, requireUser(store.accounts.get(asId(params.id)))),
  ),

  "POST /v1/accounts/last-seen": ({ service: { store }, body }) =>
    asIds(body).flatMap((id) => {
      const other = store.accounts.get(id)
      // Unknown ids are left out, so the answer can be shorter than the list asked for. Each entry
      // therefore carries its id.
      return other ? [{ accountId: id, lastSeen: other.lastSeen }] : []
    }),

  "GET /v1/accounts/followings": ({ account, query }) => page([...account.followings], query),

  "GET /v1/accounts/followers": ({ account, query }) => page([...account.followers], query),

  "POST /v1/accounts/follow/:id": ({ service: { store }, account, params }) => {
    const other = requireUser(store.accounts.get(asId(params.id)))
    if (other === account) throw badRequest("Nobody follows themselves")
    follow(account, other)
  },

  "DELETE /v1/accounts/follow/:id": ({ service: { store }, account, params }) => {
    // An unknown user is no error here, unlike when following.
    const other = store.accounts.get(asId(params.id))
    if (other) unfollow(account, other)
  },

  "PUT /v1/accounts/name-alias": ({ service, account, body }) => {
    const other = requireUser(service.store.accounts.get(asId(body.aliasFor)))
    // The alias is kept on the viewer's account under the other user's id, so it doesn't change
    // that user's own name.
    account.nameAliases.set(other.id, { alias: asText(body.alias), modified: now() })
    tellDevices(service, account, other)
  },
}

/** Profile fields that users may change. The service decides all others. */
const PROFILE_FIELDS = [
  "name",
  "firstName",
  "lastName",
  "avatar",
  "introLink",
  "about",
  "fbProfile",
  "instagramProfile",
  "linkedInProfile",
  "snapchatProfile",
  "twitterProfile",
  "mediumProfile",
  "personalSite",
  "bankName",
  "accountNumber",
  "routingNumber",
  "achAccountType",
  "oneOnOneAvailability",
  "numberAvailability",
  "specializationId",
  "email",
  "fax",
  "phone",
  "taxInfo",
  "interests",
  "interestsUpdated",
]

/** Users can choose one of these types, but never become administrators of the service. */
const CHOSEN_TYPES: readonly UserType[] = [
  UserType.USER,
  UserType.PATIENT,
  UserType.DOCTOR,
  UserType.CLINICAL_STAFF,
]

const SPECIALIZATIONS = [
  { id: 1, name: "Cardiology" },
  { id: 2, name: "Dermatology" },
  { id: 41, name: "Internal medicine" },
  { id: 42, name: "General practice" },
  { id: 49, name: "Paediatrics" },
]

/**
 * 6 to 128 letters of any script, digits 0 to 9 or the listed signs: "anna.b" fits, "anna" is too
 * short. A slash is not allowed, because links join a user's and a room's alias with one.
 */
export const LINK_ALIAS = /^[\p{L}\d_!$'()*+,.-]{6,128}$/u

/** Only the user's own addresses keep their ids, because clients store those of all users together. */
const readAddresses = (store: Store, { profile }: Account, addresses: unknown): Fields[] => {
  // Must be read before the caller replaces the profile's addresses. If the profile has address 7
  // and the client sends 7 and 9, 7 keeps its id and 9 gets a new one. The new `id` stands after
  // the spread, so it overrides the one that was sent.
  const known = asList(profile.addresses).map((address) => asFields(address).id)
  return asList(addresses)
    .map(asFields)
    .map((address) => {
      const id = asId(address.id)
      return { ...address, id: known.includes(id) ? id : store.nextId() }
    })
}

/**
 * Turns a failed lookup into a "not found" refusal, so that handlers can go on with an account
 * that surely exists.
 */
const requireUser = (account: Account | undefined): Account => {
  if (!account) throw notFound("User")
  return account
}

/**
 * Goes through all accounts but skips the user's own, so saving an unchanged value again is no
 * conflict.
 */
const isTaken = (store: Store, account: Account, test: (other: Account) => boolean) =>
  [...store.accounts.values()].some((other) => other !== account && test(other))

/**
 * A malformed alias counts as not free. That is also the answer to a query without `linkAlias`,
 * since the empty text doesn't fit the pattern.
 */
const isAliasFree = (store: Store, account: Account, alias: string) =>
  LINK_ALIAS.test(alias) && !isTaken(store, account, (other) => other.linkAlias === alias)
