/*
 * Runs two sessions against a local service and follows reactions from one to the other. Each test
 * starts with a new message in `on`, written by her, and compares what the databases show after
 * toggles, refusals, lost connections and received lists. Changes on the toggling side are checked
 * at once, those that depend on the service with `vi.waitFor`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { EventContentType, EventType, generateId } from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { meet } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
/** A message to react to. */
let on: { uuid: string; roomId: string; topicId: string }

beforeEach(async () => {
  people = await meet()
  her = people.hers
  his = people.his
  const { roomId, topicId } = people
  const content = { message: "Soup?" }
  const message = { id: generateId(), roomId, topicId, content }
  const { data } = await her.http.createMessage({ ...message, type: "TEXT" })
  on = { uuid: data.uuid!, roomId, topicId }
})
afterEach(async () => {
  // The spies on the socket go first, so that the sessions end with its real methods.
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

const FRAME = { event: EventType.REACTIONS_CHANGED, contentType: EventContentType.REACTIONS }

/** Describes the reactions of a message, for example "👍 2 own". */
const shown = (api: Api) =>
  api
    .getReactions({ messageUUID: on.uuid })[0]!
    .map(({ content, count, own }) => `${content} ${count}${own ? " own" : ""}`)

test("a reaction is visible immediately, and reaches the other user", async () => {
  her.toggleReaction({ ...on, content: "👍" })
  expect(shown(her)).toEqual(["👍 1 own"])
  await vi.waitFor(() => expect(shown(his)).toEqual(["👍 1"]))
  his.toggleReaction({ ...on, content: "👍" })
  his.toggleReaction({ ...on, content: "🍲" })
  expect(shown(his)).toEqual(["👍 2 own", "🍲 1 own"])
  await vi.waitFor(() => expect(shown(her)).toEqual(["👍 2 own", "🍲 1"]))

  await her.getReactedUsers({ messageUUID: on.uuid, roomId: on.roomId })
  const [given] = her.getReaction({ id: `${on.uuid}|👍` })
  expect(given!.members).toEqual([her, his].map((api) => api.currentUser!.id))

  his.toggleReaction({ ...on, content: "🍲" })
  // His second toggle takes the soup away. The list she then receives lacks it, so
  // `storeReactions` deletes her row instead of keeping it with a count of 0.
  await vi.waitFor(() => expect(her.getReaction({ id: `${on.uuid}|🍲` })[0]).toBeUndefined())
})

test.each([
  ["frame", "REACTED"],
  ["request", "POST /v1/rooms/*"],
])("after several quick toggles, each refused %s is undone", async (way, fault) => {
  // With `connected` false, `toggleReaction` takes the HTTP path, where the rejected promise
  // undoes the change instead of an error frame.
  if (way === "request") vi.spyOn(her.socket!, "connected", "get").mockReturnValue(false)
  const toggle = () => her.toggleReaction({ ...on, content: "👍" })
  const refuse = (times: number) =>
    control("fault", people.ann, { [way]: fault, status: 403, message: "No", times })
  const count = () => her.getReaction({ id: `${on.uuid}|👍` })[0]!

  await refuse(2)
  const changes = vi.fn()
  toggle()
  // The first toggle has already stored the row, so there is an object to listen to.
  count().addListener(changes)
  toggle()
  expect(shown(her)).toEqual([])
  await vi.waitFor(() => expect(changes).toHaveBeenCalledTimes(3))
  // Both toggles are undone from the current state: the count goes from 0 to 1 and back to 0, and
  // `own` ends as false.
  expect(count()).toMatchObject({ count: 0, own: false })

  // Only one of two toggles is refused, so the service keeps one reaction. Her count is 0 after
  // both, and a single undo brings it to 1, which matches.
  await refuse(1)
  toggle()
  toggle()
  await vi.waitFor(() => expect(shown(his)).toEqual(["👍 1"]))
  await vi.waitFor(() => expect(shown(her)).toEqual(["👍 1 own"]))
})

test.each([
  ["lost on its way", 200, []],
  ["lost in a channel, where members may not see who has reacted", 403, []],
  ["stored, although the confirmation was lost", 200, ["👍 1 own"]],
])("after a lost connection, a reaction is shown as it is: %s", async (_, status, expected) => {
  const request = "GET /v1/rooms/*/reactions/members"
  if (status !== 200) await control("fault", people.ann, { request, status })
  const { socket } = her
  // The frame is dropped here, so the row keeps `toggles` at 1, which marks it as unconfirmed.
  vi.spyOn(socket!, "toggleReaction").mockReturnValue()
  her.toggleReaction({ ...on, content: "👍" })
  expect(shown(her)).toEqual(["👍 1 own"])
  // Events are ignored from here on, so that only the check for unconfirmed toggles can settle the
  // row.
  vi.spyOn(her, "updateReactionsFromEvent").mockResolvedValue()
  if (expected.length) await her.http.toggleReaction({ ...on, content: "👍" })
  socket!.reconnect()
  // The row may be gone, if the fetched list lacks it, or have `toggles` at 0, if a refusal led to
  // an undo.
  await vi.waitFor(() => expect(her.getReaction({ id: `${on.uuid}|👍` })[0]?.toggles).toBeFalsy())
  expect(shown(her)).toEqual(expected)
})

test("all devices show the order of the service, whatever they have stored first", async () => {
  her.toggleReaction({ ...on, content: "👍" })
  const reactions = ["🍲", "👍"].map((content) => ({ content, count: 1, isMy: false, members: [] }))
  // The index in the list becomes `position`, so the soup gets 0 and the thumb 1, although the
  // thumb was stored first.
  await her.updateReactionsFromEvent([{ uuid: on.uuid, reactions }], FRAME)
  expect(shown(her)).toEqual(["🍲 1", "👍 1"])
})

test("an event that arrives while a long list is being stored wins", async () => {
  const { roomId, topicId } = on
  const event = (uuid: string, count: number) => ({
    uuid,
    roomId: Number(roomId),
    topicId: Number(topicId),
    reactions: ["👍", "🍲"].map((content) => ({ content, count, isMy: false, members: [1, 2] })),
  })
  // At 500 messages a slice this takes ten rounds, and message 4999 is in the last. If the second
  // list did not wait its turn, its 7 would be overwritten with 1.
  const long = Array.from({ length: 5000 }, (_, index) => event(`message ${index}`, 1))
  const storing = her.updateReactionsFromEvent(long, FRAME)
  await her.updateReactionsFromEvent([event("message 4999", 7)], FRAME)
  await storing
  expect(her.getReaction({ id: "message 4999|👍" })[0]?.count).toBe(7)
  // The event carries the room id as a number, but it must be stored as a string to equal
  // `roomId`.
  expect(her.getReaction({ id: "message 0|👍" })[0]).toMatchObject({ count: 1, roomId })
})
