/*
 * Checks how users, the viewer's profile and the stored accounts behave with two people signed in
 * at the same time. Each test starts with two new sessions in a common room whose members are
 * already stored on both sides, and both sessions are destroyed afterwards. Some tests replace
 * `updateUserFromEvent` with a function that does nothing, which makes a device miss events, and
 * then expect an explicit synchronisation to catch up. Refusals are ordered from the local service
 * for her account.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { noop } from "@/foundation"
import { inTurn } from "@/platform/storage"
import { control, signIn } from "@/testing/localService"
import type { Api } from "../Api"
import { meet, openSession } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
let ben: string

beforeEach(async () => {
  people = await meet()
  her = people.hers
  his = people.his
  ben = his.currentUser!.id
  // Many tests read the other person with `getUser(...)[0]!`, which requires that they are stored.
  await her.syncUsers({ roomId: people.roomId })
  await his.syncUsers({ roomId: people.roomId })
})
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

/**
 * Lets the next matching request from her account fail with 403, once.
 */
const refuse = (request: string) =>
  control("fault", people.ann, { request, status: 403, message: "No", times: 1 })

test("places that show the same unknown user share one request", async () => {
  const { id } = await signIn("Carl")
  const request = vi.spyOn(her.http, "getUserById")
  // Carl isn't stored on her device yet, so each call returns a fetch function as its second
  // element. All three are started before any reply.
  const fetches = [1, 2, 3].map(() => her.getUser({ id: String(id) })[1]!)
  await Promise.all(fetches.map((fetch) => fetch()))
  expect(her.getUser({ id: String(id) })[0]?.name).toBe("Carl")
  await her.getUser({ id: String(id), force: true })[1]!()
  // One request was shared by the three places, and `force` made the second although Carl was
  // stored by then.
  expect(request).toHaveBeenCalledTimes(2)
})

test("changes of a profile reach the other users", async () => {
  const seen = his.getUser({ id: her.currentUser!.id })[0]!
  const request = her.updateProfile({ name: "Anna", about: "Soup" })
  // Expected before the request is awaited: the change is visible without the reply.
  expect(her.currentUser).toMatchObject({ name: "Anna", about: "Soup" })
  await request
  await vi.waitFor(() => expect(seen).toMatchObject({ name: "Anna", about: "Soup" }))

  await refuse("PUT /v1/accounts/profile")
  const refused = her.updateProfile({ about: "Bread", avatar: "https://x.y/a.png" })
  // Changes another field while the refused request is still running. Undoing must restore `about`
  // and `avatar` but keep this `intro`.
  her.db.save("User", { id: her.currentUser!.id, intro: "https://x.y/i" })
  await expect(refused).rejects.toThrow("403")
  const before = { name: "Anna", about: "Soup", avatar: null, intro: "https://x.y/i" }
  expect(her.currentUser).toMatchObject(before)

  // The account id in the alias keeps it from colliding with that of another account.
  const linkAlias = `anna.${people.ann.id}`
  expect((await his.checkUserLinkAlias({ linkAlias })).data).toBe(true)
  await her.updateUserLinkAlias({ linkAlias })
  await vi.waitFor(() => expect(seen.linkAlias).toBe(linkAlias))
  expect((await his.checkUserLinkAlias({ linkAlias })).data).toBe(false)
})

test("changes of a profile from two devices don't undo each other", async () => {
  await her.updateProfile({ about: "Soup", numberAvailability: true })
  // This device misses the changes that the user makes on another one.
  vi.spyOn(her, "updateUserFromEvent").mockReturnValue()
  // Going directly through `http` plays the other device. The local profile keeps its old name and
  // the outdated `numberAvailability`, as the next expectation confirms.
  await her.http.updateProfile({ name: "Anna", about: "Bread", numberAvailability: false })
  expect(her.currentUser).toMatchObject({ name: "Ann", numberAvailability: true })

  const intro = "https://x.y/i"
  // Each update merges its change into a profile fetched just before. They have to take turns,
  // otherwise the later one could send a profile that lacks the change of the earlier one.
  await Promise.all([
    her.updateProfile({ oneOnOneAvailability: false }),
    her.updateProfile({ intro }),
  ])
  // Name, `about` and `numberAvailability` come from the other device, the other two values from
  // this one. If the stored profile were sent, the number would be public again.
  const merged = {
    name: "Anna",
    about: "Bread",
    intro,
    numberAvailability: false,
    oneOnOneAvailability: false,
  }
  expect((await her.http.getProfile()).data).toMatchObject(merged)
  expect(her.currentUser).toMatchObject(merged)

  await her.http.updateProfile({ name: "Annie" })
  await her.syncProfile()
  expect(her.currentUser!.name).toBe("Annie")
})

test("a change that waits for its turn is not made in the next account", async () => {
  const { api } = await openSession(await signIn("Carl"))
  // The promise below runs its function immediately, so `endEarlier` is replaced before it is
  // used.
  let endEarlier = noop
  const earlier = new Promise<void>((resolve) => {
    endEarlier = resolve
  })
  // Occupies the queue in which changes of this user wait, until `endEarlier` is called.
  inTurn(`User.${api.currentUser!.id}`, () => earlier)
  // The rejection is caught right here because it may come long before `outcome` is awaited.
  const outcome = api.updateProfile({ about: "Carl's secret" }).catch(() => "canceled")
  await api.destroySession(false)
  // The same `Api` object now belongs to another account. If the waiting change were still sent,
  // it would end up in Dora's profile.
  await api.initSession({ token: (await signIn("Dora")).token })
  endEarlier()
  expect(await outcome).toBe("canceled")
  expect((await api.http.getProfile()).data.about ?? "").toBe("")
  await api.destroySession(false)
})

test("a new address is visible immediately, and only once", async () => {
  const address = {
    houseNumber: "5",
    streetName: "Main Street",
    cityName: "Turku",
    zipCode: "20100",
    country: "FI",
  }
  const shown = () => her.currentUser!.addresses.map(({ streetName }) => streetName)
  const request = her.updateProfile({ addresses: [address] })
  expect(shown()).toEqual(["Main Street"])
  const { data } = await request
  // After the reply, the address with the temporary id is deleted in a separate step. Just the one
  // with the id from the service remains.
  await vi.waitFor(() => expect(her.db.getCollection("Address")).toHaveLength(1))
  expect(her.currentUser!.addresses[0]!.id).toBe(data.addresses?.[0]?.id)

  await refuse("PUT /v1/accounts/profile")
  // `updateProfile` gives temporary ids to copies, so `address` still has none and `moved` counts
  // as new.
  const moved = { ...address, streetName: "Side Street" }
  const refused = her.updateProfile({ addresses: [...her.currentUser!.addresses, moved] })
  expect(shown()).toEqual(["Main Street", "Side Street"])
  await expect(refused).rejects.toThrow("403")
  // The refused address must disappear from its own collection, not just from the user's list.
  await vi.waitFor(() => expect(her.db.getCollection("Address")).toHaveLength(1))
  expect(shown()).toEqual(["Main Street"])
})

test("the first name completes the registration, a later one does not", async () => {
  const { api } = await openSession(await signIn(""))
  // An account without a name is signed in, but its registration isn't complete.
  expect([api.authenticated, api.authorized]).toEqual([true, false])
  const listener = vi.fn()
  api.onAuthenticated(listener)
  await api.updateProfile({ about: "Nobody yet" })
  await api.updateProfile({ name: "Eve" })
  await api.updateProfile({ name: "Eva" })
  // Exactly one event for three updates: the first leaves the name empty, and the last finds a
  // name that was already set.
  expect(listener.mock.calls).toEqual([[api.currentUser, true]])
  await api.destroySession(false)
})

test("a direct chat has the current name and picture of the other person", async () => {
  const { data: room } = await her.http.createRoom({ type: "DIRECT", contacts: [ben] })
  await her.syncRoom({ id: room.id })
  const chat = () => her.db.getById("Room", room.id)
  await vi.waitFor(() => expect(chat()?.name).toBe("Ben"))
  const avatar = `${location.origin}/files/benno.png`
  await his.updateProfile({ name: "Benno", avatar })
  await vi.waitFor(() => expect(chat()).toMatchObject({ name: "Benno", image: avatar }))

  // Without the event, the new name can only come from `processDirectRooms`.
  vi.spyOn(her, "updateUserFromEvent").mockReturnValue()
  await his.updateProfile({ name: "Benjamin" })
  await her.processDirectRooms()
  expect(chat()?.name).toBe("Benjamin")

  // The alias takes precedence over the real name, in the user as well as in the name of the chat.
  await her.updateUserNameAlias({ alias: "Benny", aliasFor: ben })
  expect(her.getUser({ id: ben })[0]!.visibleAs).toBe("Benny")
  await vi.waitFor(() => expect(chat()?.name).toBe("Benny"))
  expect(her.getAllMembersFromDirectRooms()).toContain(ben)
})

test("other names of people are fetched if the events about them were missed", async () => {
  const { roomId, topicId } = people
  const user = her.getUser({ id: ben })[0]!
  await her.http.updateUserNameAlias({ alias: "Uncle", aliasFor: ben })
  await vi.waitFor(() => expect(user.nameAlias).toBe("Uncle"))

  vi.spyOn(her, "updateUserFromEvent").mockReturnValue()
  await her.http.updateUserNameAlias({ alias: "Uncle Ben", aliasFor: ben })
  await her.syncUsers({ roomId })
  await vi.waitFor(() => expect(user.nameAlias).toBe("Uncle Ben"))

  // The list of rooms names the authors of the last messages.
  await his.http.createMessage({ type: "TEXT", roomId, topicId, content: { message: "Soup" } })
  // The message has to be there first, because Ben is fetched below as the author of a last
  // message.
  await vi.waitFor(() => expect(her.db.getById("Room", roomId)?.lastMessage).not.toBeNull())
  await his.updateProfile({ name: "Benno" })
  await her.processDirectRooms()
  expect(user.name).toBe("Benno")
})

test("people are followed and muted", async () => {
  const user = her.getUser({ id: ben })[0]!
  // Starts without a count, which is treated as 0. Following twice must then give 1 and not 2.
  her.db.save("User", { id: ben, followersCount: null })
  await her.followUser({ userId: ben })
  await her.followUser({ userId: ben })
  expect(user).toMatchObject({ isFavorite: true, followersCount: 1 })
  const { followingCount } = her.currentUser!
  // Clears the flag locally, so that it can only come back through the fetched list.
  her.db.save("User", { id: ben, isFavorite: false })
  expect((await her.getMyFollowings()).data.content).toEqual([ben])
  expect(user.isFavorite).toBe(true)
  expect((await his.getMyFollowers()).data.content).toContain(her.currentUser!.id)

  await her.unFollowUser({ userId: ben })
  // The second call finds the flag already false and leaves both counts at 0.
  await her.unFollowUser({ userId: ben })
  expect(user).toMatchObject({ isFavorite: false, followersCount: 0 })
  expect([followingCount, her.currentUser!.followingCount]).toEqual([1, 0])

  await refuse("PUT /v1/notifications/preferences/mute/users/*")
  const muting = her.toggleUserNotificationsPreferences({ id: ben })
  // Muting is shown before the service answers, and the refusal takes it back.
  expect(user.muted).toBe(true)
  await expect(muting).rejects.toThrow()
  expect(user.muted).toBe(false)
})

test("only missing users are fetched, and all can be searched", async () => {
  const stranger = await signIn("Stranger")
  const ids = [ben, String(stranger.id)]
  const asked = vi.spyOn(her.http, "getUsersByIds")
  // `users` follows the database: after the fetch it contains the stranger without a new query.
  const [users, fetch] = her.getUsers({ ids })
  await fetch!()
  // Ben is stored already, so the single request asks just for the other id.
  expect(asked.mock.calls).toEqual([[[ids[1]]]])
  expect(users!.map(({ name }) => name).sort()).toEqual(["Ben", "Stranger"])
  // One element means that there is nothing to fetch. With `force`, the fetch function is there
  // even for a stored user.
  expect(her.getUsers({ ids })).toHaveLength(1)
  expect(her.getUsers({ ids: [] })).toEqual([])
  expect(her.getUser({ id: ben })).toHaveLength(1)
  expect(her.getUser({ id: ben, force: true })).toHaveLength(2)

  const created = new Date().toISOString()
  her.db.save("Contact", { id: "c", name: "Strange Uncle" })
  const contact = her.getContact({ id: "c" })[0]!
  her.db.save("User", [
    { id: "uncle", created, recipient: "a", name: "Joe", contact },
    { id: "admin", created, recipient: "b", name: "Strange", type: "ADMIN" },
  ])
  const find = (lists: object) =>
    her.searchUsers({ searchValue: "STRANG", ...lists })[0]!.map(({ id }) => id)
  // An empty list of included users doesn't restrict the search. The stranger comes first because
  // that account was created earlier.
  expect(find({ includeUserIds: [] })).toEqual([ids[1], "uncle"])
  expect(find({ excludeUserIds: ["uncle"] })).toEqual([ids[1]])
  // Naming the administrator explicitly doesn't lift the exclusion of the type.
  expect(find({ includeUserIds: ["uncle", "admin"] })).toEqual(["uncle"])

  // Emptied first, so that the date must come from the reply.
  her.db.save("User", { id: ben, lastSeen: null })
  await her.getUsersLastSeen({ ids: [ben, "404"] })
  expect(her.getUser({ id: ben })[0]!.lastSeen).toBeInstanceOf(Date)
})

// Both sessions use the same storage of this device. Each change reads the whole map and writes it
// back, so without taking turns, they would overwrite each other. The turns follow the order of
// the calls: "1" and "3" are added before they are removed, which leaves "2" and "4".
test("accounts can be added and removed at the same time", async () => {
  await Promise.all([
    her.addStoredAccount("1", "one"),
    his.addStoredAccount("2", "two"),
    her.addStoredAccount("3", "three"),
    his.deleteStoredAccount("1"),
    her.addStoredAccount("4", "four"),
    her.deleteStoredAccountsByIds(["3", "unknown"]),
  ])
  const accounts = await her.getStoredAccountsMapper()
  expect([1, 2, 3, 4].map((id) => accounts[id])).toEqual([undefined, "two", undefined, "four"])
})
