/*
 * Runs two signed-in clients, `her` and `his`, against a local service and checks how rooms change
 * in both. Each test starts with a new pair of clients that share the room `roomId`. What one
 * client does reaches the other through events, so the tests poll for it with `soon`, while
 * effects on the acting client are mostly checked directly. Another device is imitated by calling
 * `http` without the client's own methods, and failures by `control` or by spies on `http`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import {
  Localization,
  MessageType,
  nextTask,
  PaymentRule,
  RoomType,
  STORAGE_KEY_PATIENTS_SYNCED,
  Storage,
} from "@/foundation"
import { control, signIn } from "@/testing/localService"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"
import { meet, openSession, whenSynced } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
let roomId: string

beforeEach(async () => {
  people = await meet()
  her = people.hers
  his = people.his
  roomId = people.roomId
})
// The spies are removed first, so that the sessions are closed with the real methods. Tests that
// reopen a session assign it to `her` again, because this closes whatever the variable holds.
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

/**
 * Repeats the check until it no longer throws. It is for effects that arrive through events, which
 * no promise of the acting client announces.
 */
const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })
/**
 * Reads only the database: the loader that `getRoom` returns as a second element is ignored, so a
 * missing room gives undefined and causes no request.
 */
const roomOf = (api: Api, id = roomId) => api.getRoom({ id })[0]
/**
 * Stricter than `roomOf`: `getRooms` leaves out private and previewed rooms, so a room can be
 * stored without being listed.
 */
const isListed = (api: Api, id = roomId) =>
  api
    .getRooms()[0]!
    .snapshot()
    .some((room) => room.id === id)
const createOpenRoom = async () => {
  const { data } = await her.createRoom({ type: RoomType.GROUP, name: "Soup", opened: true })
  return data.id
}

test.each([RoomType.GROUP, RoomType.CHANNEL, RoomType.PRIVATE, RoomType.DIRECT])(
  "a new room reaches the other member immediately: %s",
  async (type) => {
    const contacts = [String(people.ben.id)]
    const { data } = await her.createRoom({ type, name: "Soup", image: "", contacts })
    const { id } = data
    expect(roomOf(her, id)?.topics).toEqual(data.topics?.map((topic) => topic.id))
    expect(her.getTopicsByRoom({ roomId: id })[0]).toHaveLength(1)
    await soon(() => expect(roomOf(his, id)?.topics).toEqual(roomOf(her, id)?.topics))
    // Only direct rooms take their name from the other person, so the two clients show different
    // names for the same room.
    if (type !== RoomType.DIRECT) return
    await soon(() => expect(roomOf(her, id)?.name).toBe("Ben"))
    await soon(() => expect(roomOf(his, id)?.name).toBe("Ann"))
  },
)

test("a new name, picture and link reach the other member immediately", async () => {
  // The link has to be stored before the alias changes: an event makes the client fetch a new link
  // only if the room already has one.
  await his.getRoomDeepLink({ roomId })
  const image = `${location.origin}/files/boat.jpg`
  await her.updateRoom({ id: roomId, name: "Boats", image })
  await soon(() => expect(roomOf(his)).toMatchObject({ name: "Boats", image }))
  const linkAlias = `boats-${roomId}`
  await her.updateRoomLinkAlias({ roomId, linkAlias })
  await soon(() => expect(roomOf(his)?.link).toMatch(new RegExp(`/${linkAlias}$`)))
})

test("changes of a room from two devices don't undo each other", async () => {
  // This device misses the changes that the user makes on another one.
  vi.spyOn(her, "updateRoomFromEvent").mockResolvedValue()
  // Sent without `her.updateRoom`, so her database still says "Weekend". A change that sent the
  // stored name along would undo "Boats".
  await her.http.updateRoom(roomId, { name: "Boats", description: "Wood only" })
  expect(roomOf(her)?.name).toBe("Weekend")
  await Promise.all([
    her.toggleComment({ id: roomId }),
    her.updateRoom({ id: roomId, description: "Wood and steel" }),
    her.toggleRoomPublicity({ id: roomId }),
  ])
  const merged = { name: "Boats", description: "Wood and steel", isPublic: true }
  expect((await his.http.getRoomById(roomId)).data).toMatchObject(merged)
  expect(roomOf(her)).toMatchObject(merged)
})

test("a change that has not reached the service stays visible until the client is closed", async () => {
  // A promise that never settles stands for a request without an answer. The two changes below are
  // therefore not awaited.
  const lost = () => new Promise<never>(() => {}) as never
  vi.spyOn(her.http, "updateRoom").mockImplementation(lost)
  vi.spyOn(her.http, "deleteTopic").mockImplementation(lost)
  const { topicId } = people
  const read = (api: Api) => [roomOf(api)?.name, api.getTopic({ id: topicId })[0]?.state]
  her.updateRoom({ id: roomId, name: "Boats" })
  her.deleteTopic({ id: topicId, roomId })
  // Both replies still contain the old name and the active topic, and mustn't replace what the
  // viewer has changed.
  await her.syncRooms()
  await her.syncRoom({ id: roomId })
  expect(read(her)).toEqual(["Boats", "DELETED"])

  // The service never got the changes, so a new session shows its state again.
  await her.destroySession(false)
  her = (await openSession(people.ann)).api
  await whenSynced(her)
  expect(read(her)).toEqual(["Weekend", "ACTIVE"])
})

test("many direct rooms get the names of the other users", async () => {
  const now = new Date().toISOString()
  const strangers = Array.from({ length: 1200 }, (_, index) => `stranger ${index}`)
  const entity = { created: now, modified: now }
  // The rooms exist only in her database. Each has the stranger as its only member, which is how
  // the client finds the other user, and no name yet.
  her.db.save(
    "Room",
    strangers.map((id) => ({ ...entity, id, type: "DIRECT", creatorId: id, members: [id] })),
  )
  const data = strangers.map((id) => ({ id, name: id, created: now, recipient: id }))
  vi.spyOn(her.http, "getUsersByIds").mockResolvedValue({ status: 200, data } as never)
  await her.processDirectRooms()
  // Comparing the list of wrongly named rooms with an empty one makes a failure show which ids are
  // affected.
  expect(strangers.filter((id) => roomOf(her, id)?.name !== id)).toEqual([])
})

test("the notification channel has a name in the language of the interface", async () => {
  const type = RoomType.NOTIFICATION_CHANNEL
  const readName = () => her.db.getCollection("Room").filtered("type == $0", type).at(0)?.name
  await Localization.setLocale("de")
  await soon(() => expect(readName()).toBe("Benachrichtigungen"))
  // The user changes the language of the device while the client is closed.
  await her.destroySession(false)
  // Her closed client can't hear this change, so the name has to be corrected when the next
  // session starts. The check below doesn't poll: it must be done once the session is open.
  await Localization.setLocale("en")
  her = (await openSession(people.ann)).api
  expect(readName()).toBe("Notifications")
})

test("comments are switched for the other member, too", async () => {
  // Both values are computed before the first toggle. If comments are on, the list is [false,
  // true], so the loop switches them off and on again.
  for (const commentsOn of [!roomOf(her)?.commentsOn, roomOf(her)?.commentsOn]) {
    // Not awaited, but the next round starts only when his client shows this value. Her own
    // database has changed by then, so the next toggle starts from the new value.
    her.toggleComment({ id: roomId })
    await soon(() => expect(roomOf(his)?.commentsOn).toBe(commentsOn))
  }
})

test("1,000 rooms are stored without blocking the page", async () => {
  await control("history", people.ben, { rooms: 1000, messages: 10_000 })
  // A live collection: its length grows while the rooms are being stored.
  const rooms = his.db.getCollection("Room")
  const counts = [rooms.length]
  const sync = his.syncRooms().then(() => true)
  // Yields to the page between the counts. The race gives true only when the synchronisation has
  // ended, and otherwise the count is noted and the loop goes on.
  while (!(await Promise.race([sync, nextTask()]))) counts.push(rooms.length)
  // The growth between two counts: [1, 401, 801] gives [400, 400]. A step of 500 or more would
  // mean that too many rooms were stored without a pause.
  const steps = counts.slice(1).map((count, index) => count - counts[index]!)
  expect(rooms.length).toBeGreaterThan(1000)
  expect(Math.max(...steps)).toBeLessThan(500)
})

test("a room can be previewed, joined and left", async () => {
  const id = await createOpenRoom()
  await his.peekToRoom({ id })
  // A full synchronisation must neither delete the previewed room, which he hasn't joined, nor
  // turn it into a joined one.
  await his.syncRooms()
  expect(roomOf(his, id)).toMatchObject({ name: "Soup", isPeeked: true })
  expect(his.getTopicsByRoom({ roomId: id })[0]).toHaveLength(1)
  expect(isListed(his, id)).toBe(false)

  await his.joinRoom({ id })
  expect(isListed(his, id)).toBe(true)
  await soon(() => expect(roomOf(her, id)?.members).toContain(his.currentUser!.id))

  // Only the first attempt fails. The room has to survive it, so that the viewer can try again.
  await control("fault", people.ben, { request: "POST /v1/rooms/*/leave", status: 500, times: 1 })
  await expect(his.leaveRoom({ id })).rejects.toThrow()
  expect(isListed(his, id)).toBe(true)
  await his.leaveRoom({ id })
  expect(roomOf(his, id)).toBeUndefined()
  expect(his.db.getCollection("Message").filtered("roomId == $0", id)).toHaveLength(0)
  await soon(() => expect(roomOf(her, id)?.members).not.toContain(his.currentUser!.id))
})

test("rooms that the viewer opens and leaves on another device come and go here, too", async () => {
  const announce = vi.spyOn(Notificator, "create")
  const joined = await createOpenRoom()
  await his.peekToRoom({ id: joined })
  // Joins as another device would. The room is already stored here as a preview, so the event has
  // to turn it into a listed one.
  await his.http.joinToRoom(joined)
  await soon(() => expect(isListed(his, joined)).toBe(true))
  await his.http.leaveRoom(joined)
  await soon(() => expect(roomOf(his, joined)).toBeUndefined())

  const { data: own } = await his.http.createRoom({ type: RoomType.GROUP, name: "Bread" })
  await soon(() => expect(isListed(his, own.id)).toBe(true))
  // He is the creator himself, so the room disappears without a notice.
  await his.http.closeRoom(own.id)
  await soon(() => expect(roomOf(his, own.id)).toBeUndefined())

  const contacts = [her.currentUser!.id]
  const openChat = () => his.http.createRoom({ type: RoomType.DIRECT, contacts })
  const { data: chat } = await openChat()
  await soon(() => expect(roomOf(his, chat.id)?.name).toBe("Ann"))
  // Leaving a direct room blocks the other person, and opening it again unblocks them. The room
  // then comes back with the same id.
  await his.http.leaveRoom(chat.id)
  await soon(() => expect(his.getBlockedUsers()[0]?.map(({ id }) => id)).toEqual(contacts))
  expect(roomOf(his, chat.id)).toBeUndefined()
  await openChat()
  await soon(() => expect(his.getBlockedUsers()[0]).toHaveLength(0))
  await soon(() => expect(isListed(his, chat.id)).toBe(true))
  // Stands at the end because it covers every way in which a room has disappeared above.
  expect(announce).not.toHaveBeenCalled()
})

test("somebody else's direct chat that can't be fetched yet causes no error message", async () => {
  const report = vi.fn()
  his.emitter.addListener("onBackgroundFailure", report)
  const synchronise = vi.spyOn(his, "syncRooms")
  // Fails the next synchronisation of Ben's rooms, which is the one that the event of the new chat
  // starts. Dora's request is not affected, because the fault belongs to his account.
  await control("fault", people.ben, { request: "POST /v1/rooms", status: 500, times: 1 })
  const { api: hers } = await openSession(await signIn("Dora"))
  const contacts = [his.currentUser!.id]
  const { data: chat } = await hers.http.createRoom({ type: RoomType.DIRECT, contacts })
  // Waits until the fault is used up. Otherwise the synchronisation below could meet it instead.
  await soon(() => expect(synchronise.mock.settledResults[0]?.type).toBe("rejected"))
  await his.syncRooms()
  expect(isListed(his, chat.id)).toBe(true)
  expect(report).not.toHaveBeenCalled()
})

test("a member who opens a room before it is synchronised doesn't only preview it", async () => {
  const { data } = await her.http.createRoom({ type: RoomType.GROUP, name: "Soup" })
  await her.peekToRoom({ id: data.id })
  expect(isListed(her, data.id)).toBe(true)
})

test("a room that the viewer has left on another device disappears, even if its chat asks first", async () => {
  const id = await createOpenRoom()
  await his.joinRoom({ id })
  expect(isListed(his, id)).toBe(true)
  // This device is offline.
  vi.spyOn(his, "receiveEvent").mockReturnValue()
  await his.http.leaveRoom(id)
  const leaving = vi.fn()
  his.emitter.addListener("onRoomLeaving", leaving)
  // The single room is asked for before the list, as an opening chat would do. The room itself
  // still exists, so he is not told that it was closed, and the expected event has no notice.
  await his.syncRoom({ id })
  await his.syncRooms()
  // A synchronisation of an earlier test may still run, and notice it too.
  expect(leaving.mock.calls).toContainEqual([{ roomId: id }])
  expect(roomOf(his, id)).toBeUndefined()
})

test("a closed room disappears once its screens are closed", async () => {
  const announce = vi.spyOn(Notificator, "create")
  const leaving = vi.fn()
  // Records the event one task late, together with the id of the room as stored then. If the room
  // were deleted without waiting for the listeners, the id would be undefined.
  her.emitter.addListener("onRoomLeaving", async (room) => {
    await new Promise((resolve) => setTimeout(resolve))
    leaving(room, roomOf(her)?.id)
  })
  const request = vi.spyOn(her.http, "closeRoom")
  const closing = her.closeRoom({ id: roomId })
  // The viewer may close the client before the screens are closed.
  expect(request).toHaveBeenCalledOnce()
  await closing
  expect(leaving.mock.calls).toEqual([[{ roomId }, roomId]])
  expect(roomOf(her)).toBeUndefined()
  await soon(() => expect(roomOf(his)).toBeUndefined())
  // Both clients run in this page and share the spy. The single entry is his: she has closed the
  // room herself and gets no notice.
  expect(announce.mock.calls).toMatchObject([
    [{ title: "Weekend", body: "Has been closed by the creator" }],
  ])
})

test("a room in which somebody has written isn't closed as unused", async () => {
  const message = { type: MessageType.TEXT, paymentRule: PaymentRule.FREE }
  await his.addRoomMessage({
    ...message,
    roomId,
    topicId: people.topicId,
    content: { message: "Hello" },
  })
  // Her client has to know his message before she tries to close the room.
  await soon(() => expect(her.getLastUserMessages({ roomId })[0]).toHaveLength(1))
  const unused = await createOpenRoom()
  for (const id of [roomId, unused]) await her.closeUnusedRoom({ id })
  expect([roomId, unused].map((id) => isListed(her, id))).toEqual([true, false])
})

test("roles and bans", async () => {
  const ids = [his.currentUser!.id]
  // Completes the first synchronisation of the history before the spy is set, so that the call
  // expected below comes from the new role.
  await his.syncMessages({ roomId })
  await vi.waitFor(() => expect(roomOf(his)?.synced).not.toBeNull())
  const sync = vi.spyOn(his, "syncMessages")
  await her.changeAdmins({ roomId, ids, isAdd: true })
  // Making somebody an admin twice must not list them twice.
  await her.changeAdmins({ roomId, ids, isAdd: true })
  expect(roomOf(her)?.admins).toEqual([her.currentUser!.id, ...ids])
  await soon(() => expect(roomOf(his)?.admins).toContain(ids[0]))
  expect(sync).toHaveBeenCalledWith(expect.objectContaining({ roomId }))
  await her.changeAdmins({ roomId, ids, isAdd: false })
  await her.changeAssistants({ roomId, ids, isAdd: true })
  await soon(() =>
    expect(roomOf(his)).toMatchObject({ admins: [her.currentUser!.id], assistants: ids }),
  )

  const leaving = vi.fn()
  his.emitter.addListener("onRoomLeaving", leaving)
  await her.banMember({ roomId, memberId: ids[0]! })
  expect(roomOf(her)?.banned).toEqual(ids)
  // Unlike a closed room, the room stays stored after a ban: only its screens are closed. So the
  // end of the ban can reach it as an ordinary change.
  await soon(() => expect(roomOf(his)?.banned).toEqual(ids))
  const notice = { title: "Weekend", body: "You have been banned by the creator" }
  await soon(() => expect(leaving).toHaveBeenCalledWith({ roomId, notice }))
  await her.unbanMember({ roomId, memberId: ids[0]! })
  await soon(() => expect(roomOf(his)?.banned).toEqual([]))
})

test("a long history is fetched only once for a new role", async () => {
  await his.syncMessages({ roomId })
  await vi.waitFor(() => expect(roomOf(his)?.synced).not.toBeNull())
  const history = `GET /v2/rooms/${roomId}/messages/history`
  // The slow answer keeps the history request running for a while, so that a second one started
  // for the same role would be counted.
  await control("fault", people.ben, { request: history, delay: 300 })
  const sync = vi.spyOn(his, "syncMessages")
  await her.changeAdmins({ roomId, ids: [his.currentUser!.id], isAdd: true })
  await vi.waitFor(() => expect(roomOf(his)?.syncedAccess).toBe("team"))
  expect(sync).toHaveBeenCalledOnce()
})

test("other members see a new name immediately, and a late reply doesn't bring the old one back", async () => {
  // Read before the renaming and replayed after it. Nothing changes during the replayed request,
  // so the reply has to be recognised as older than the stored room.
  const late = await his.http.getRoomById(roomId)
  await her.updateRoom({ id: roomId, name: "Stew" })
  await soon(() => expect(roomOf(his)?.name).toBe("Stew"))
  vi.spyOn(his.http, "getRoomById").mockResolvedValue(late)
  await his.syncRoom({ id: roomId })
  expect(roomOf(his)?.name).toBe("Stew")
})

test("a new topic and a ban stay if an older description of the room arrives later", async () => {
  const older = await his.http.getRoomById(roomId)
  // Takes the resolver out of the promise, so that the test decides when the reply arrives. The
  // executor runs immediately, so the placeholder is replaced before anybody calls it.
  let answer = (_: typeof older) => {}
  const reply = new Promise<typeof older>((resolve) => {
    answer = resolve
  })
  vi.spyOn(his.http, "getRoomById").mockReturnValue(
    reply as ReturnType<typeof his.http.getRoomById>,
  )
  // The request has to start before the topic and the ban, and be answered after them: only then
  // do the changes fall between the question and the outdated reply.
  const request = his.syncRoom({ id: roomId })
  const { id } = (await her.addTopic({ roomId, name: "Soup" })).data
  await soon(() => expect(roomOf(his)!.topics).toContain(id))
  await her.banMember({ roomId, memberId: his.currentUser!.id })
  await soon(() => expect(roomOf(his)!.banned).toHaveLength(1))
  answer(older)
  await request
  expect(roomOf(his)!.topics).toContain(id)
  expect(roomOf(his)!.banned).toHaveLength(1)
})

test("settings change immediately, and are undone if the service refuses", async () => {
  const { topics } = roomOf(her)!
  const request = her.updateRoom({ id: roomId, name: "Stew" })
  expect(roomOf(her)?.name).toBe("Stew")
  await request
  await her.toggleRoomPublicity({ id: roomId })
  expect(roomOf(her)).toMatchObject({ name: "Stew", isPublic: true, topics })

  // Matches the writing requests but not GET, so the room can still be read before a change of it
  // is refused.
  await control("fault", people.ann, { request: "P*", status: 500 })
  // All three are started before any of them is refused, so each has to undo its own setting
  // without touching the others.
  const refused = [
    her.updateRoom({ id: roomId, name: "Soup" }),
    her.toggleComment({ id: roomId }),
    her.toggleRoomNotificationsPreferences({ id: roomId }),
  ]
  expect(roomOf(her)).toMatchObject({ name: "Soup", commentsOn: false, muted: true })
  const outcomes = await Promise.allSettled(refused)
  expect(outcomes.map(({ status }) => status)).toEqual(["rejected", "rejected", "rejected"])
  // The name goes back to the last one that the service accepted, not to the "Weekend" of the
  // beginning.
  expect(roomOf(her)).toMatchObject({ name: "Stew", commentsOn: true, muted: false })
})

test.each([
  ["a page of text", "<html>"],
  ["no list", '{"rooms":[]}'],
  ["a failure", '{"error":"Unavailable"}'],
  ["rooms without an id", '[{"id":null}]'],
])("no room is deleted when the service answers with %s", async (_, body) => {
  const before = his.getRooms()[0]!.length
  // The status is 200, so only the content shows that something is wrong. Taken for an empty list,
  // such an answer would remove all his rooms.
  await control("fault", people.ben, { request: "POST /v1/rooms", status: 200, body })
  await expect(his.syncRooms()).rejects.toThrow()
  expect(his.getRooms()[0]).toHaveLength(before)
})

test("a synchronisation adds missed rooms and removes deleted ones", async () => {
  const id = await createOpenRoom()
  await his.peekToRoom({ id })
  const missed = vi.spyOn(his, "updateRoomFromEvent").mockResolvedValue()
  const { data: news } = await her.http.createRoom({
    type: RoomType.CHANNEL,
    name: "News",
    contacts: [String(people.ben.id)],
  })
  await her.closeRoom({ id: roomId })
  // Both events have arrived and were ignored, so what follows is the work of `syncRooms` alone.
  await soon(() => expect(missed).toHaveBeenCalledTimes(2))
  const { serverRooms } = await his.syncRooms()
  expect(serverRooms.has(news.id)).toBe(true)
  // The new channel has the latest activity and therefore comes first.
  expect(his.getRooms()[0]?.at(0)?.id).toBe(news.id)
  expect(roomOf(his)).toBeUndefined()
  expect(roomOf(his, id)?.isPeeked).toBe(true)
})

test("a preview only ends if the service itself refuses the room", async () => {
  const id = await createOpenRoom()
  await his.peekToRoom({ id })
  const blocked = { request: `GET /v1/rooms/${id}`, status: 403 }
  // The status is the one that the service uses for a closed preview, but the page of text shows
  // that somebody else has answered. The room must stay.
  await control("fault", people.ben, { ...blocked, body: "<html>Blocked by your company</html>" })
  await expect(his.syncRoom({ id })).rejects.toThrow("403")
  expect(roomOf(his, id)?.isPeeked).toBe(true)
  await control("clear-faults", people.ben)
  // Now the service itself refuses, because the room is no longer open to people who haven't
  // joined it.
  await her.http.updateRoom(id, { opened: false })
  await expect(his.syncRoom({ id })).rejects.toThrow("403")
  expect(roomOf(his, id)).toBeUndefined()
})

test("the rooms to discover are kept if the service fails", async () => {
  // Other tests create open rooms at the same time, so always answer with the same ones.
  const answer = await her.http.discoverRooms()
  const request = vi.spyOn(her.http, "discoverRooms").mockResolvedValue(answer)
  expect(await her.isNewDiscoveryRoomAppeared()).toBe(true)
  const count = her.findDiscoveryRooms().length
  expect(count).toBeGreaterThan(0)
  expect(await her.syncDiscoverRooms()).toBe(false)

  her.resolveDiscoverySync(false)
  // The two checks report a failure as "nothing new", while `fetchDiscoverRooms` passes it on. In
  // both cases the stored rooms stay.
  request.mockRejectedValue(new Error("Unavailable"))
  expect(await her.isNewDiscoveryRoomAppeared()).toBe(false)
  expect(await her.syncDiscoverRooms()).toBe(false)
  await expect(her.fetchDiscoverRooms()).rejects.toThrow()
  expect(her.findDiscoveryRooms()).toHaveLength(count)

  request.mockResolvedValue(answer)
  // The same rooms as before the failure are not new.
  expect(await her.isNewDiscoveryRoomAppeared()).toBe(false)
  expect(await her.fetchDiscoverRooms()).toHaveLength(count)
  expect(await his.syncDiscoverRooms(true)).toBe(false)
  expect(his.findDiscoveryRooms()).toHaveLength(0)
})

test("patients are fetched from the newest one that this account has stored", async () => {
  // A time in the storage must not count: the first request below still starts from 1970, because
  // her database holds no patient.
  await Storage.setItem(STORAGE_KEY_PATIENTS_SYNCED, new Date().toISOString())
  const request = vi.spyOn(her.http, "syncPatients")
  await her.syncPatients()
  const modified = "2020-01-01T00:00:00.000Z"
  const names = { firstName: "Eva", lastName: "Lind", insuranceName: "Care" }
  const patient = { id: "1", phone: "+1", roomId, birthDate: modified, modified, ...names }
  her.db.save("Patient", patient)
  await her.syncPatients()
  // The second request starts from the stored patient's own `modified`, not from the time of the
  // first request.
  expect(request.mock.calls).toEqual([[{ modified: new Date(0).toISOString() }], [{ modified }]])
})
