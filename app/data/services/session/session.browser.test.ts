/*
 * Runs whole sessions in a real browser against the local service: starting, failing to start,
 * ending in each mode, and competing for one account. Most tests get a signed-in `Api` from
 * `open`, which also remembers it so that it is closed afterwards. Many of them then set a fault
 * in the service, start or end the session, and look at what the device still stores. Since
 * closing with `false` keeps the data, tests use it to imitate closing the client and starting
 * again.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { DatabaseClient } from "@/data/protocol"
import {
  AttachmentState,
  MessageState,
  MessageType,
  SharedStorage,
  STORAGE_KEY_ACCOUNTS,
  STORAGE_KEY_AUTH,
  STORAGE_KEY_LOCALE,
  STORAGE_KEY_REGISTER,
  STORAGE_KEY_THEME,
  Storage,
} from "@/foundation"
import { fileExists, makePickedPath, makeTemporaryPath, writeFile } from "@/platform/files"
import { Http } from "@/platform/http"
import { holdUnsavedWork } from "@/platform/updates"
import { isDatabaseStored } from "@/testing/isDatabaseStored"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { Api } from "../Api"
import { deleteForgotten } from "../attachments/localFiles"
import { folderOf } from "../files/mediaCache"
import { Notificator } from "../notifications/Notificator"
import { createApi, openSession, whenSynced } from "../testSession"
import { planRemoval } from "./removeAccounts"

const PROFILE = "GET /v1/accounts/profile"

/**
 * Tests that create an `Api` without `open` add it here themselves. A session left open would keep
 * its account busy.
 */
const opened: Api[] = []
const open = async (account?: SignedIn) => {
  const session = await openSession(account)
  opened.push(session.api)
  return session
}

beforeEach(async () => {
  await SharedStorage.multiRemove([STORAGE_KEY_AUTH, STORAGE_KEY_ACCOUNTS, STORAGE_KEY_REGISTER])
})
afterEach(async () => {
  // `splice(0)` also empties the list, so the next test doesn't close these sessions again.
  await Promise.all(opened.splice(0).map((api) => api.destroySession(false)))
  vi.restoreAllMocks()
})

test("parallel starts share one request, and later starts change nothing", async () => {
  const ann = await signIn("Ann")
  const api = createApi()
  opened.push(api)
  const listener = vi.fn()
  api.onAuthenticated(listener)
  const getProfile = vi.spyOn(api.http, "getProfile")
  const options = { token: ann.token }
  // The second call arrives while the first is still running and has to join it. The call after
  // that finds an open session, so its different token must be ignored.
  await Promise.all([api.initSession(options), api.initSession(options)])
  await api.initSession({ token: "other" })

  expect(getProfile).toHaveBeenCalledOnce()
  expect(listener.mock.calls).toEqual([[api.currentUser, true]])
  expect(api.currentUser).toMatchObject({ id: String(ann.id), name: "Ann", recipient: ann.phone })
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe(ann.token)
  await vi.waitFor(() => expect(api.socket?.connected).toBe(true))
})

test("a guest session is only possible if nobody has signed in on this device", async () => {
  const api = createApi()
  opened.push(api)
  await Storage.setItem(STORAGE_KEY_THEME, "DARK")
  await SharedStorage.setItem(STORAGE_KEY_LOCALE, "de")
  await expect(api.initSession()).rejects.toThrow("Api::initSession - token is absent")
  // Without a token, the start clears `Storage` but not `SharedStorage`, so the theme goes and the
  // language stays. The start doesn't wait for this, hence the polling.
  await vi.waitFor(async () => expect(await Storage.getItem(STORAGE_KEY_THEME)).toBeUndefined())
  expect(await SharedStorage.getItem(STORAGE_KEY_LOCALE)).toBe("de")

  const ready = vi.fn()
  api.onAppReady(ready)
  await api.initSession({ isGuestEnabled: true })
  expect(api.currentUser).toMatchObject({ id: "111111111", type: "GUEST" })
  // A guest counts as authorized but has no live connection.
  expect([api.authorized, api.socket]).toEqual([true, undefined])
  api.setAppReady(true)
  expect(ready).not.toHaveBeenCalled()

  await api.destroySession(false)
  // This entry says that somebody has signed in on this device before. From then on, the same call
  // is rejected.
  await SharedStorage.setItem(STORAGE_KEY_REGISTER, true)
  await expect(api.initSession({ isGuestEnabled: true })).rejects.toThrow("token is absent")
})

test("a start without the profile or the salt fails and keeps all data", async () => {
  const { api, account } = await open()
  const id = String(account.id)
  // Finding this record at the end proves that the failed starts have kept the database.
  api.db.safeSave("SearchHistory", { id: "1", content: "soup", date: new Date() })
  await api.destroySession(false)

  await control("fault", account, { request: PROFILE, drop: true })
  await expect(api.initSession()).rejects.not.toHaveProperty("response.status")
  await control("clear-faults", account)
  await control("fault", account, { request: PROFILE, status: 503 })
  // Added after the dropped request, so it only sees the 503, which it receives as a string.
  const listener = vi.fn()
  api.onErrorHandling(listener)
  await expect(api.initSession()).rejects.toHaveProperty("response.status", 503)
  expect(listener.mock.calls).toEqual([["503"]])
  await control("clear-faults", account)

  const salt = { request: "GET /v1/encryption-salt", status: 500 }
  await control("fault", account, salt)
  await expect(api.initSession()).rejects.toHaveProperty("response.status", 500)
  expect([api.authenticated, await isDatabaseStored(id)]).toEqual([false, true])
  await control("clear-faults", account)
  // The salt fails only once this time, and the start succeeds because it asks again.
  await control("fault", account, { ...salt, times: 1 })
  await api.initSession()
  expect(api.db.getCollection("SearchHistory")).toHaveLength(1)
})

test("unsent messages and their files survive a wrong salt", async () => {
  const { api, account } = await open()
  api.db.safeSave("SearchHistory", { id: "1", content: "soup", date: new Date() })
  const picked = makePickedPath("soup.jpg")
  await writeFile(picked, new Blob(["soup"]))
  const attachments = [{ url: picked, path: picked, state: AttachmentState.FAILED }]
  const message = { id: "1", roomId: "1", type: MessageType.ATTACHMENT, content: { attachments } }
  await api.addRoomMessage({ ...message, state: MessageState.FAILED })
  const searches = () => api.db.getCollection("SearchHistory").length
  const salt = { request: "GET /v1/encryption-salt", status: 200 }
  // Unlike the sentence in the first case, this could pass as a salt, so the start can only notice
  // the mistake when it fails to read the records.
  const wrong = "wrong-but-as-long-as-a-salt"
  // Each case gives a fault and the number of searches found afterwards. One wrong salt is made up
  // for by asking again. When the same wrong salt comes twice, the session opens with an empty
  // database. The last case finds the record again, so the old database was not overwritten.
  for (const [fault, found] of [
    [{ ...salt, body: "Service is starting, please wait", times: 2 }, 1],
    [{ ...salt, body: wrong, times: 1 }, 1],
    [{ ...salt, body: wrong, times: 2 }, 0],
    [{ ...salt, times: 0 }, 1],
  ] as const) {
    await api.destroySession(false)
    await control("fault", account, fault)
    await api.initSession()
    expect(searches()).toBe(found)
    // Runs in every round, including the one in which the message can't be seen. Even then its
    // picture must not be taken for a forgotten file.
    await deleteForgotten(api.db, picked.slice(0, picked.lastIndexOf("/")))
  }
  expect(await fileExists(picked)).toBe(true)
})

test("a start without an answer ends, so that the next one can run", async () => {
  const { api, account } = await open()
  await api.destroySession(false)
  await control("fault", account, { request: PROFILE, delay: 3000 })
  const request = vi.spyOn(api.http, "getProfile")
  // Only these two functions are replaced, so the limits of the client can pass quickly while the
  // service really delays its answer.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  // The expectation is attached before the clock moves, so the rejection is handled as soon as it
  // occurs.
  const start = expect(api.initSession()).rejects.not.toHaveProperty("response.status")
  // The request has to be under way first, or the clock would move before its time limit has
  // begun.
  await vi.waitFor(() => expect(request).toHaveBeenCalled())
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  await start
  await control("clear-faults", account)
  await api.initSession()
})

test.each([
  ["with false, everything is kept", false, { hasToken: true, hasTheme: true, hasRecords: true }],
  [
    'with "partial", only the token is deleted',
    "partial",
    { hasToken: false, hasTheme: true, hasRecords: true },
  ],
  [
    "with true, everything is deleted",
    true,
    { hasToken: false, hasTheme: false, hasRecords: false },
  ],
] as const)("ending a session: %s", async (_, mode, left) => {
  const { api, account } = await open()
  await whenSynced(api)
  await Storage.setItem(STORAGE_KEY_THEME, "DARK")
  // All three listeners write to one list, so the check below covers the order of the events as
  // well as their values.
  const listener: unknown[] = []
  api.onAuthenticated((...args) => listener.push(args))
  api.onSynced((synced) => listener.push(synced))
  api.emitter.addListener("onSessionEnding", () => listener.push("ending"))
  // Kept because the `Api` drops its socket when the session ends.
  const { socket, db } = api
  // The request is made by a separate client that is created while the session ends, so a spy on
  // `api.http` would miss it.
  const post = vi.spyOn(Http.prototype, "post")
  const forgetAll = vi.spyOn(Notificator, "forgetAll")
  await api.destroySession(mode)
  // The second call finds no open session. It must not send the request or end the notifications
  // again.
  await api.destroySession(mode)

  expect(post.mock.calls.filter(([path]) => path === "/devices/logout")).toHaveLength(1)
  expect(forgetAll).toHaveBeenCalledOnce()
  expect(listener).toEqual(["ending", [undefined, false], false])
  expect(await stateOf(account)).toEqual(left)
  expect([socket?.connected, api.socket, api.currentUser]).toEqual([false, undefined, undefined])
  expect(api.db, "later reads find an empty database").toBe(db)
  expect(api.db.getCollection("User")).toHaveLength(0)
})

/**
 * Looks at the device rather than at the `Api`. `hasToken` is true for the token of any account,
 * while `hasRecords` is about the given one.
 */
const stateOf = async ({ id }: SignedIn) => ({
  hasToken: Boolean(await SharedStorage.getItem(STORAGE_KEY_AUTH)),
  hasTheme: Boolean(await Storage.getItem(STORAGE_KEY_THEME)),
  hasRecords: await isDatabaseStored(String(id)),
})

test("decrypted files are deleted when the session ends, or at the next start", async () => {
  const { api } = await open()
  const path = await makeTemporaryPath("decrypted.jpg")
  await writeFile(path, new Blob(["picture"]))
  await api.destroySession(false)
  // Closing doesn't wait for the files to be deleted, so they may still exist for a moment.
  await expect.poll(() => fileExists(path)).toBe(false)

  await writeFile(path, new Blob(["picture"]))
  // Even a start that fails for lack of a token has to delete the files.
  await SharedStorage.removeItem(STORAGE_KEY_AUTH)
  await expect(api.initSession()).rejects.toThrow("token is absent")
  await expect.poll(() => fileExists(path)).toBe(false)
})

test("signing out continues at the next start if the client was closed", async () => {
  const { api, account } = await open()
  const picture = `${folderOf(String(account.id))}/1_picture`
  await writeFile(picture, new Blob(["picture"]))
  // Stores the plan and deletes nothing. Together with the plain closing below, this leaves the
  // device as if the client had been closed halfway through signing out.
  await planRemoval(api, [String(account.id)])
  await api.destroySession(false)
  // The start completes the removal first, which takes the token away, and then has no account to
  // open.
  await expect(createApi().initSession()).rejects.toThrow("token is absent")
  expect(await stateOf(account)).toEqual({ hasToken: false, hasTheme: false, hasRecords: false })
  expect(await fileExists(picture)).toBe(false)
})

test("signing out takes effect immediately, and never deletes the data of the next user", async () => {
  const { api, account } = await open()
  await control("fault", account, { request: "POST /v1/devices/logout", delay: 1000 })
  // With this failure the removal can't finish, so its plan stays stored and later starts try
  // again.
  vi.spyOn(DatabaseClient, "deleteStored").mockRejectedValue(new Error("locked"))
  const started = Date.now()
  const ending = api.destroySession(true)
  await vi.waitFor(() => expect(api.authenticated).toBe(false))
  expect((await stateOf(account)).hasToken).toBe(false)
  // The service holds back its answer for 1000 ms, so the account must have closed and lost its
  // token before that.
  expect(Date.now() - started).toBeLessThan(1000)
  await ending

  const next = await open()
  await Storage.setItem(STORAGE_KEY_THEME, "DARK")
  await next.api.destroySession(false)
  await next.api.initSession()
  // The repeated removal has run beside a stored account of somebody else, and therefore must not
  // clear the shared `Storage`.
  expect((await stateOf(next.account)).hasTheme).toBe(true)

  // The user of the first account comes back before it is deleted.
  await next.api.destroySession(false)
  // The same phone number leads to the same account, but with a new token.
  const { token } = await signIn("Ann", account.phone)
  await api.initSession({ token })
  await whenSynced(api)
  await api.destroySession(false)
  // From here the deletion would succeed. The account survives because its token is no longer the
  // one in the plan.
  vi.restoreAllMocks()
  await api.initSession()
  expect(api.currentUser?.id).toBe(String(account.id))
})

test("a late reply is not stored with the next account", async () => {
  const { api, account } = await open()
  await control("fault", account, { request: PROFILE, delay: 300 })
  const reply = api.http.getProfile()
  // The handler is attached before the session closes, since closing is what rejects the request.
  const failure = reply.catch((error) => reply.isCancelled(error))
  await api.destroySession(false)
  expect(await failure).toBe(true)
})

test("an account is open in one tab only, and another tab can take it over", async () => {
  const { api, account } = await open()
  // A second `Api` in the same page plays the part of the other tab.
  const other = createApi()
  opened.push(other)
  await expect(other.initSession({ token: account.token })).rejects.toHaveProperty("code", "busy")
  expect(other.authenticated).toBe(false)

  const listener = vi.fn()
  api.onStorageFailure(listener)
  const picked = makePickedPath("soup.jpg")
  await writeFile(picked, new Blob(["soup"]))
  await other.initSession({ token: account.token, takeOver: true })
  // The first tab is told that it has lost the database, and its session closes without a call
  // from the test.
  expect(listener.mock.calls).toMatchObject([[{ code: "lost" }]])
  expect([api.authenticated, api.socket, other.authorized]).toEqual([false, undefined, true])

  // The first tab still shows the file.
  await whenSynced(other)
  await other.destroySession(false)
  // The hold covers the start and is released before the sync has ended. The file must still exist
  // after that.
  const release = holdUnsavedWork()
  await api.initSession({ token: account.token })
  release()
  await whenSynced(api)
  expect(await fileExists(picked)).toBe(true)
})

test("changes that can't be stored are reported, even if the account is just being closed", async () => {
  const { api, account } = await open()
  const listener = vi.fn()
  api.onStorageFailure(listener)
  await api.db.copyTo("stored")
  // Closing emits this event while the database is still open, so the change is made at the last
  // moment and can only be written as the database closes.
  api.onAuthenticated(() => {
    vi.spyOn(IDBObjectStore.prototype, "add").mockImplementation(() => {
      // A failed write with this error is reported to the listener with the code "full".
      throw new DOMException("No room", "QuotaExceededError")
    })
    api.db.save("User", { id: String(account.id), name: "New" })
  })
  await api.destroySession(false)
  await vi.waitFor(() => expect(listener.mock.calls).toMatchObject([[{ code: "full" }]]))
})

// The credentials are split at the first colon, so "id:pass:word" gives the login "id" and the
// password "pass:word". Both are then encoded for the address, and the scheme changes from https
// to wss or from http to ws.
test.each([
  ["https://a.b/v1", "id:pass:word", "wss://a.b/v1/ws?login=id&password=pass%3Aword"],
  ["http://a.b/v1", "i&d:?", "ws://a.b/v1/ws?login=i%26d&password=%3F"],
])("the connection to %s carries the credentials", (url, credentials, expected) => {
  const api = new Api(createApi().http)
  expect(() => api.getSocketBaseURL()).toThrow("Api::getSocketUrl - baseURL is not applied")
  expect(api.setBaseURL(url).getSocketBaseURL(btoa(credentials))).toBe(expected)
  // The address can be set only once for an `Api`.
  expect(() => api.setBaseURL("https://other")).toThrow("URL is already applied")
})
