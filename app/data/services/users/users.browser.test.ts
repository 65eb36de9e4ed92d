import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { signIn, turn } from "@/testing/localService"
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
  await her.syncUsers({ roomId: people.roomId })
  await his.syncUsers({ roomId: people.roomId })
})
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

const refuse = (request: string) =>
  turn("fault", people.ann, { request, status: 403, message: "No", times: 1 })

test("what somebody tells of themselves reaches the others", async () => {
  const seen = his.getUser({ id: her.currentUser!.id })[0]!
  const request = her.updateProfile({ name: "Anna", about: "Soup" })
  expect(her.currentUser).toMatchObject({ name: "Anna", about: "Soup" })
  await request
  await vi.waitFor(() => expect(seen).toMatchObject({ name: "Anna", about: "Soup" }))

  await refuse("PUT /v1/accounts/profile")
  const refused = her.updateProfile({ about: "Bread", avatar: "https://x.y/a.png" })
  her.db.save("User", { id: her.currentUser!.id, intro: "https://x.y/i" })
  await expect(refused).rejects.toThrow("403")
  const before = { name: "Anna", about: "Soup", avatar: null, intro: "https://x.y/i" }
  expect(her.currentUser).toMatchObject(before)

  const linkAlias = `anna.${people.ann.id}`
  expect((await his.checkUserLinkAlias({ linkAlias })).data).toBe(true)
  await her.updateUserLinkAlias({ linkAlias })
  await vi.waitFor(() => expect(seen.linkAlias).toBe(linkAlias))
  expect((await his.checkUserLinkAlias({ linkAlias })).data).toBe(false)
})

test("the first name completes the registration, a later one does not", async () => {
  const { api } = await openSession(await signIn(""))
  expect([api.authenticated, api.authorized]).toEqual([true, false])
  const heard = vi.fn()
  api.onAuthenticated(heard)
  await api.updateProfile({ about: "Nobody yet" })
  await api.updateProfile({ name: "Eve" })
  await api.updateProfile({ name: "Eva" })
  expect(heard.mock.calls).toEqual([[api.currentUser, true]])
  await api.destroySession(false)
})

test("a name given to somebody renames their chat, never that with a namesake", async () => {
  const now = new Date().toISOString()
  const room = {
    type: "DIRECT" as const,
    name: "Ben",
    created: now,
    modified: now,
    metaSynced: now,
  }
  her.db.save("Room", [
    { ...room, id: "his", creatorId: "me", members: ["me", ben] },
    { ...room, id: "namesake", creatorId: "me", members: ["me", "other Ben"] },
  ])
  const nameOf = (id: string) => her.db.getById("Room", id)!.name
  await her.updateUserNameAlias({ alias: "Benny", aliasFor: ben })
  expect(her.getUser({ id: ben })[0]!.visibleAs).toBe("Benny")
  expect([nameOf("his"), nameOf("namesake")]).toEqual(["Benny", "Ben"])

  her.db.save("Room", { id: "namesake", name: "Benny", members: ["me", ben] })
  await her.updateUserNameAlias({ alias: "B.", aliasFor: ben })
  expect([nameOf("his"), nameOf("namesake")]).toEqual(["Benny", "Benny"])
  expect(her.getAllMembersFromDirectRooms()).toEqual(expect.arrayContaining([ben, "me"]))
})

test("people are followed and muted", async () => {
  const user = her.getUser({ id: ben })[0]!
  her.db.save("User", { id: ben, followersCount: null })
  await her.followUser({ userId: ben })
  await her.followUser({ userId: ben })
  expect(user).toMatchObject({ isFavorite: true, followersCount: 1 })
  const { followingCount } = her.currentUser!
  her.db.save("User", { id: ben, isFavorite: false })
  expect((await her.getMyFollowings()).data.content).toEqual([ben])
  expect(user.isFavorite).toBe(true)
  expect((await his.getMyFollowers()).data.content).toContain(her.currentUser!.id)

  await her.unFollowUser({ userId: ben })
  await her.unFollowUser({ userId: ben })
  expect(user).toMatchObject({ isFavorite: false, followersCount: 0 })
  expect([followingCount, her.currentUser!.followingCount]).toEqual([1, 0])

  await refuse("PUT /v1/notifications/preferences/mute/users/*")
  const muting = her.toggleUserNotificationsPreferences({ id: ben })
  expect(user.muted).toBe(true)
  await expect(muting).rejects.toThrow()
  expect(user.muted).toBe(false)
})

test("only people who are missing are fetched, and all can be searched", async () => {
  const stranger = await signIn("Stranger")
  const ids = [ben, String(stranger.id)]
  const asked = vi.spyOn(her.http, "getUsersByIds")
  const [users, fetch] = her.getUsers({ ids })
  await fetch!()
  expect(asked.mock.calls).toEqual([[[ids[1]]]])
  expect(users!.map(({ name }) => name).sort()).toEqual(["Ben", "Stranger"])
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
  expect(find({ includeUserIds: [] })).toEqual([ids[1], "uncle"])
  expect(find({ excludeUserIds: ["uncle"] })).toEqual([ids[1]])
  expect(find({ includeUserIds: ["uncle", "admin"] })).toEqual(["uncle"])

  her.db.save("User", { id: ben, lastSeen: null })
  await her.getUsersLastSeen({ ids: [ben, "404"] })
  expect(her.getUser({ id: ben })[0]!.lastSeen).toBeInstanceOf(Date)
})

test("accounts that are stored and forgotten at the same time don't undo each other", async () => {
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
