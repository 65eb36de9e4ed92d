/*
 * Exercises one device that holds several accounts: switching between them, logging some of them
 * out, and what stays stored when the service refuses, fails or doesn't answer. Three accounts
 * sign in through one shared `api` before a test, and Ann's session is left open. Faults are set
 * per person in the local service, so a test decides whose requests go wrong before it acts on the
 * `api`. Afterwards the session is closed without deleting its data.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import {
  generateId,
  MessageState,
  MessageType,
  PaymentRule,
  SharedStorage,
  STORAGE_KEY_ACCOUNTS,
  STORAGE_KEY_AUTH,
} from "@/foundation"
import { fileExists, writeFile } from "@/platform/files"
import { findSharedFile, keepSharedFile } from "@/platform/sharedFiles"
import { isDatabaseStored } from "@/testing/isDatabaseStored"
import { control, type SignedIn, signIn } from "@/testing/localService"
import type { Api } from "../Api"
import { folderOf } from "../files/mediaCache"
import { createApi, meet, whenSynced } from "../testSession"
import { createClient } from "./reach"

const PROFILE = "GET /v1/accounts/profile"

let api: Api
let ann: SignedIn
let ben: SignedIn
let cat: SignedIn
const idOf = ({ id }: SignedIn) => String(id)

/** Three accounts on this device. Ann's is open. */
beforeEach(async () => {
  await SharedStorage.multiRemove([STORAGE_KEY_AUTH, STORAGE_KEY_ACCOUNTS])
  api = createApi()
  ann = await signIn("Ann")
  ben = await signIn("Ben")
  cat = await signIn("Cat")
  // Ann comes last, so hers is the token that a start without options finds.
  // `destroySession(false)` keeps the accounts that were opened before.
  for (const { token } of [cat, ben, ann]) {
    await api.destroySession(false)
    await api.initSession({ token })
    await whenSynced(api)
  }
})
afterEach(async () => {
  vi.restoreAllMocks()
  await api.destroySession(false)
})

const stored = async () => {
  // The names come back in the order Ann, Ben, Cat, whatever the order of the stored map, so the
  // tests can compare whole lists.
  const accounts = Object.keys(await api.getStoredAccountsMapper())
  return [ann, ben, cat].filter((one) => accounts.includes(idOf(one))).map(({ name }) => name)
}
const refuse = (person: SignedIn, status = 401) =>
  control("fault", person, { request: PROFILE, status })

// A 401 means that Ben's token is useless, so his account is dropped. A 503 may pass, so all three
// accounts stay.
test.each([
  ["refuses it", 401, ["Ann", "Cat"]],
  ["fails", 503, ["Ann", "Ben", "Cat"]],
])("the open account stays open when the service %s", async (_, status, expected) => {
  await refuse(ben, status)
  // Taken before the switch, so that `db.connected` is about the database that was open then.
  const { db } = api
  await expect(api.switchAccount(idOf(ben))).rejects.toHaveProperty("response.status", status)
  expect([api.currentUser?.name, db.connected, await stored()]).toEqual(["Ann", true, expected])
})

test("if a switch fails halfway, the next start opens the previous account", async () => {
  // The profile request still succeeds, so the switch gets past the point where the test above
  // stops. It fails at the salt, when Ann's session is already closed.
  const salt = { request: "GET /v1/encryption-salt", status: 500 }
  await control("fault", ben, salt)
  await expect(api.switchAccount(idOf(ben))).rejects.toHaveProperty("response.status", 500)
  expect([api.authenticated, await stored()]).toEqual([false, ["Ann", "Ben", "Cat"]])
  // Without a token in the options, the start uses the stored one, which must still be Ann's.
  await api.initSession()
  expect(api.currentUser?.name).toBe("Ann")
  await control("clear-faults", ben)
  await api.switchAccount(idOf(ben))
  expect(api.currentUser?.name).toBe("Ben")
})

test("a switch that the user has given up changes nothing", async () => {
  await api.switchAccount(idOf(ben), () => false)
  // The same 503 rejects a switch that the user still wants. Here the promise has to resolve, or
  // the next line would throw.
  await refuse(cat, 503)
  await api.switchAccount(idOf(cat), () => false)
  expect(api.currentUser?.name).toBe("Ann")
})

test("the current names of all accounts are known without a connection", async () => {
  const nameOf = (person: SignedIn) => api.getUser({ id: idOf(person) })[0]?.name
  // The names of the other accounts arrive some time after the start, so the first check has to
  // wait for them.
  await vi.waitFor(() => expect([ben, cat].map(nameOf)).toEqual(["Ben", "Cat"]))
  await createClient(api, `Basic ${ben.token}`).updateProfile({ name: "Benjamin" })
  await api.sync()
  expect([ben, cat].map(nameOf)).toEqual(["Benjamin", "Cat"])
})

test("waiting messages stay with their account, and are sent when it is open", async () => {
  const { ann: eve, ben: joe, hers, his, roomId, topicId } = await meet()
  // An account can be open in one place only, and `hers` opens Joe's account below.
  await his.destroySession(false)
  const online = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false)
  const message = {
    id: generateId(),
    roomId,
    topicId,
    type: MessageType.TEXT,
    paymentRule: PaymentRule.FREE,
    content: { message: "Soup" },
  }
  await hers.addRoomMessage(message)
  online.mockRestore()
  expect(await hers.hasUnsentMessages([idOf(eve)])).toBe(true)
  await hers.switchAccount(idOf(joe))
  // Eve's database is closed by now, so this answer can't come from the open one.
  expect(await hers.hasUnsentMessages([idOf(eve)])).toBe(true)
  expect(await hers.hasUnsentMessages([idOf(joe)])).toBe(false)
  expect(hers.db.getById("Message", message.id)).toBeUndefined()
  await hers.switchAccount(idOf(eve))
  // Reads `hers.db` at each call, because every switch brings another database.
  const stateOf = () => hers.db.getById("Message", message.id)?.state
  await vi.waitFor(() => expect(stateOf()).toBe(MessageState.NEW), 5000)
  expect(await hers.hasUnsentMessages([idOf(eve)])).toBe(false)
  await hers.destroySession(false)
})

// The columns are the accounts to log out, the accounts whose token is refused, and the result. If
// Ann is logged out and Ben is refused, Ben is dropped too and Cat opens, so only Cat is left.
test.each([
  ["another account", ["Ben"], [], { open: "Ann", left: ["Ann", "Cat"] }],
  ["the open account", ["Ann"], [], { open: "Ben", left: ["Ben", "Cat"] }],
  ["two accounts", ["Ann", "Cat"], [], { open: "Ben", left: ["Ben"] }],
  [
    "the open account, if the next one is refused",
    ["Ann"],
    ["Ben"],
    { open: "Cat", left: ["Cat"] },
  ],
  [
    "the open account, if all others are refused",
    ["Ann"],
    ["Cat", "Ben"],
    { open: undefined, left: [] },
  ],
  ["all accounts", ["Ann", "Ben", "Cat"], [], { open: undefined, left: [] }],
])("logging out %s", async (_, chosen, refused, expected) => {
  const people = [ann, ben, cat]
  const find = (names: string[]) => people.filter(({ name }) => names.includes(name))
  await Promise.all(find(refused).map((person) => refuse(person)))
  const fileOf = (person: SignedIn) => `${folderOf(idOf(person))}/1_picture`
  for (const person of people) await writeFile(fileOf(person), new Blob(["picture"]))
  const shared = await keepSharedFile(new File(["Milk"], "list.txt"), Date.now())

  await api.logOutAccounts(find(chosen).map(idOf))
  expect({ open: api.currentUser?.name, left: await stored() }).toEqual(expected)
  for (const person of people) {
    // Only the chosen accounts lose their data. A refused account disappears from the stored
    // accounts, but its database and files stay.
    const isKept = !chosen.includes(person.name)
    expect(await isDatabaseStored(idOf(person)), person.name).toBe(isKept)
    expect(await fileExists(fileOf(person)), person.name).toBe(isKept)
  }
  expect(await findSharedFile(shared)).toBeUndefined()
  // If no account stays open, this is undefined, and the stored token must be gone as well.
  const token = find([expected.open ?? ""])[0]?.token
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe(token)
})

test("without the service, the next account is kept for the next start", async () => {
  // With `drop` there is no answer at all, so the error has no status. Ben's token is therefore
  // not refused, and he remains the next account.
  await control("fault", ben, { request: PROFILE, drop: true })
  await expect(api.logOutAccounts([idOf(ann)])).rejects.not.toHaveProperty("response.status")
  expect([api.authenticated, await stored()]).toEqual([false, ["Ben", "Cat"]])
  await control("clear-faults", ben)
  await api.initSession()
  expect(api.currentUser?.name).toBe("Ben")
})
