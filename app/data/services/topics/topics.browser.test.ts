/*
 * Checks how topics of a room are created, changed, listed, searched and opened, with two members
 * signed in at the same time. Before each test `meet` provides both sessions and their common
 * room, and afterwards both sessions are destroyed. A change made through one session reaches the
 * database of the other one a little later, so expectations about the other side are mostly
 * wrapped in `vi.waitFor`. Delays and refusals are ordered from the local service through
 * `control`, separately for each person's account.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { DEFAULT_TOPIC_ID, generateId, sleep, TopicsType, TopicType } from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { meet } from "../testSession"
import { fetchTopics } from "./fetchTopics"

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
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

// The room already has its general topic, so "General" is taken from the start. "soup" differs
// from the added "Soup" only in its case, which must not make it a new name.
test.each(["General", "soup"])("a second topic called %s is refused", async (name) => {
  await her.addTopic({ roomId, name: "Soup" })
  // The async wrapper turns an error thrown directly by the call into a rejection, so that
  // `rejects` handles both ways of failing.
  const add = async () => her.addTopic({ roomId, name })
  await expect(add()).rejects.toThrow("Topic already exists")
})

/**
 * Lets the next `times` matching requests from her account fail with 403.
 */
const refuse = (request: string, times = 1) =>
  control("fault", people.ann, { request, status: 403, message: "No", times })
/**
 * Reads the stored list, the first element of the returned pair, and starts no request itself.
 */
const names = (api: Api, type: TopicsType = TopicsType.ACTIVE) =>
  api.getTopicsByRoom({ roomId, type })[0]!.map(({ name }) => name)

test("a slow list of topics doesn't undo what has changed meanwhile", async () => {
  const { data: topic } = await her.addTopic({ roomId, name: "Soup" })
  await vi.waitFor(() => expect(names(his)).toContain("Soup"))
  // The answer comes a second late. The deletion after about 300 ms therefore falls between the
  // preparation of the list, which still has the topic, and its arrival.
  const answer = { isCarriedOut: true, delay: 1000, times: 1 }
  await control("fault", people.ben, { request: "GET /v1/rooms/*/topics", ...answer })
  const fetching = fetchTopics(his, { roomId })
  // By then, the service has prepared its answer.
  await sleep(300)
  // Calls the service directly. His device has to learn of the deletion from the service.
  await her.http.deleteTopic({ roomId, topicId: topic.id })
  // The deletion must have arrived before the late list does, otherwise the last expectation would
  // prove nothing.
  await vi.waitFor(() => expect(names(his)).not.toContain("Soup"))
  await fetching
  expect(names(his)).not.toContain("Soup")
})

test("changes of a topic reach the other members", async () => {
  const { data } = await her.addTopic({ roomId, name: "Soup" })
  const { id } = data
  await vi.waitFor(() => expect(names(his)[0]).toBe("Soup"))
  for (const api of [her, his])
    await vi.waitFor(() => expect(api.db.getById("Room", roomId)!.topics).toContain(id))
  // This stored object is kept on purpose: later expectations read new values from it without
  // querying again.
  const seen = his.getTopic({ id })[0]!

  const { data: message } = await his.http.createMessage({
    roomId,
    topicId: id,
    id: generateId(),
    type: "TEXT",
    content: { message: "Hot" },
  })
  await her.pinMessageInTopic({ id, roomId, pinnedMessage: message.uuid })
  await vi.waitFor(() => expect(seen.pinnedMessage).toBe(message.uuid))
  await her.unpinMessageInTopic({ id, roomId })
  await vi.waitFor(() => expect(seen.pinnedMessage).toBeFalsy())

  // A lock becomes visible only after the service has accepted it, so the old value is expected
  // until the promise is awaited.
  const locking = her.lockTopic({ roomId, topicId: id, isLock: true })
  expect(her.getTopic({ id })[0]!.isLocked).toBe(false)
  await locking
  expect(her.getTopic({ id })[0]!.isLocked).toBe(true)
  await vi.waitFor(() => expect(seen.isLocked).toBe(true))

  await his.unfollowTopic({ id })
  // An unfollowed topic stays stored and moves from the active list to the inactive one.
  expect(names(his)).not.toContain("Soup")
  expect(his.getUnfollowedTopicsByRoom({ roomId })[0]).toHaveLength(1)
  expect(names(his, TopicsType.INACTIVE)).toEqual(["Soup"])
  await his.followTopic({ id })

  await her.deleteTopic({ id, roomId })
  // `toBe` demands the identical object: a deleted topic remains in the database, with another
  // state.
  await vi.waitFor(() => expect(his.getDeletedTopicsByRoom({ roomId })[0]![0]).toBe(seen))
  expect(his.searchTopics({ searchValue: "sou" })).toEqual([])
  await her.restoreTopic({ id, roomId })
  // The general topic is stored as "__general_topic__".
  expect(his.searchTopics({ searchValue: "topic" })).toEqual([])
  // The name of this comment topic matches "sou" as well, but the search must return just the
  // standard topic.
  const thread = { id: "thread", roomId, name: "Soup thread", type: TopicType.Comment }
  his.db.save("Topic", { ...thread, creatorId: "1", created: new Date(), modified: new Date() })
  await vi.waitFor(() => expect(his.searchTopics({ searchValue: "sou" })).toEqual([seen]))
})

test("the last message of a room comes from another topic once its topic is gone", async () => {
  const [general] = her.getTopicsByRoom({ roomId })[0]!
  const { data: topic } = await her.addTopic({ roomId, name: "Soup" })
  // Writes directly through `http`, so that both devices receive the message from the service.
  const write = async (topicId: string, message: string) => {
    const { http } = her
    await http.createMessage({
      roomId,
      topicId,
      id: generateId(),
      type: "TEXT",
      content: { message },
    })
  }
  const seeLast = async (text: string) => {
    for (const { db } of [her, his])
      await vi.waitFor(() =>
        expect(db.getById("Room", roomId)!.lastMessage?.content?.message).toBe(text),
      )
  }
  await write(general!.id, "Hello")
  await write(topic.id, "Too hot")
  await seeLast("Too hot")
  // He has never opened the room.
  his.db.deleteObject(his.db.getCollection("Message").filtered("topicId == $0", general!.id))
  // His device no longer has "Hello" stored, so it can only show it again by fetching the room.
  await her.deleteTopic({ id: topic.id, roomId })
  await seeLast("Hello")

  await her.restoreTopic({ id: topic.id, roomId })
  await write(topic.id, "Now cold")
  await seeLast("Now cold")
  // Both members unfollow the topic, because `seeLast` checks the room on both devices.
  await Promise.all([her, his].map((api) => api.unfollowTopic({ id: topic.id })))
  await seeLast("Hello")
})

test("refused changes are undone, even if several were made quickly", async () => {
  const [topic] = her.getTopicsByRoom({ roomId })[0]!
  const { id } = topic!
  // With a value of its own, a restored pin can be told from one that was merely cleared.
  her.db.safeSave("Topic", { id, pinnedMessage: "before" })
  await refuse("*", 20)
  // None of these calls waits for the one before. The second pin is made while "one" is still
  // unconfirmed, so undoing it must lead back to "before" and not to "one". The three toggles
  // likewise have to end at the initial false.
  const outcomes = await Promise.allSettled([
    her.pinMessageInTopic({ id, roomId, pinnedMessage: "one" }),
    her.pinMessageInTopic({ id, roomId, pinnedMessage: "two" }),
    her.toggleTopicNotificationsPreferences({ id }),
    her.toggleTopicNotificationsPreferences({ id }),
    her.toggleTopicNotificationsPreferences({ id }),
    her.unfollowTopic({ id }),
    her.deleteTopic({ id, roomId }),
    her.lockTopic({ roomId, topicId: id, isLock: true }),
    her.addTopic({ roomId, name: "Refused" }),
  ])
  expect(new Set(outcomes.map(({ status }) => status))).toEqual(new Set(["rejected"]))
  const before = { pinnedMessage: "before", muted: false, unfollowed: false, state: "ACTIVE" }
  expect(topic).toMatchObject({ ...before, isLocked: false })
  expect(names(her)).not.toContain("Refused")

  // Removes what is left of the 20 refusals, so that just the one ordered next applies.
  await control("clear-faults", people.ann)
  await refuse("PUT /v1/notifications/preferences/mute/*")
  // Starting from false, two toggles ask for true and then for false again. The refusal of one
  // request must not leave the topic muted.
  const toggles = [1, 2].map(() => her.toggleTopicNotificationsPreferences({ id }))
  await Promise.allSettled(toggles)
  expect(topic!.muted).toBe(false)
})

test("once the messages are synchronised, the service is told which topic was opened last", async () => {
  const switchToTopic = vi.spyOn(her.socket!, "switchToTopic")
  const [topic] = her.getTopicsByRoom({ roomId })[0]!
  // Taken as a number now, because `topic` shows later changes of its time.
  const before = topic!.synced.getTime()
  // While the messages are not synchronised, switches are held back. Of the two that follow, only
  // the last is reported, once, when the synchronisation is resolved.
  her.resolveMessagesSync(false)
  her.switchToTopic({ id: topic!.id, roomId })
  her.switchToTopic({ id: DEFAULT_TOPIC_ID, roomId })
  expect(switchToTopic).not.toHaveBeenCalled()
  her.resolveMessagesSync(true)
  // Nothing can be missing from the time before the topic existed.
  const place = { roomId, topicId: undefined, synced: topic!.created, lastMessage: undefined }
  // The default topic is sent without an id, and the part of the key after the bar is empty.
  expect(switchToTopic.mock.calls).toEqual([[place, `${roomId}|`]])

  // Now that the messages are synchronised, the switch is reported at once. Nothing is stored
  // about this topic, so there is no time to send.
  her.switchToTopic({ id: "unknown", roomId })
  her.removeTopicsEvents()
  expect(switchToTopic.mock.calls.slice(1)).toEqual([
    [{ ...place, topicId: "unknown", synced: undefined }, `${roomId}|unknown`],
    [],
  ])
  await vi.waitFor(() => expect(topic!.synced.getTime()).toBeGreaterThan(before))

  // Leaving the topics while a switch is held back discards the switch. After the three earlier
  // calls there is just one more, without arguments.
  her.resolveMessagesSync(false)
  her.switchToTopic({ id: topic!.id, roomId })
  her.removeTopicsEvents()
  her.resolveMessagesSync(true)
  expect(switchToTopic.mock.calls.slice(3)).toEqual([[]])

  // Nothing is fetched for a preview that was open before, so there is nothing to wait for.
  her.resolveMessagesSync(false)
  her.db.save("Room", { id: roomId, isPeeked: true, synced: new Date() } as never)
  her.switchToTopic({ id: topic!.id, roomId })
  // Four calls were made before. The fifth comes although the synchronisation is still unresolved.
  expect(switchToTopic).toHaveBeenCalledTimes(5)
})

test("the lists of topics only contain the requested kinds of topics", () => {
  const now = new Date().toISOString()
  // Stores a followed, active standard topic unless `values` says otherwise. The made-up room id
  // keeps these topics apart from those of the common room.
  const add = (id: string, values: object) =>
    her.db.save("Topic", {
      id,
      roomId: "room",
      name: id,
      creatorId: "me",
      created: now,
      modified: now,
      type: TopicType.Standard,
      state: "ACTIVE" as const,
      lastActivity: new Date(0),
      ...values,
    })
  add("old", {})
  add("new", { lastActivity: now })
  add("left", { unfollowed: true })
  add("gone", { state: "DELETED" })
  add("odd", { state: null })
  add("thread", { type: TopicType.Comment, pinnedMessage: "message" })
  const listed = (type?: TopicsType) =>
    her.getTopicsByRoom({ roomId: "room", type })[0]!.map(({ id }) => id)
  // The topic with the latest activity comes first.
  expect(listed(TopicsType.ACTIVE)).toEqual(["new", "old"])
  // A topic without a state counts as inactive, too. The ids are sorted because their order
  // doesn't matter here.
  expect(listed(TopicsType.INACTIVE).sort()).toEqual(["gone", "left", "odd"])
  // Without a type, all six topics except the comment are listed. `TopicsType.ALL` below includes
  // the comment.
  expect(listed()).toHaveLength(5)

  const all = { roomIds: ["room", "other"], type: TopicsType.ALL }
  expect(her.getTopicsByRooms(all)[0]).toHaveLength(6)
  // No room ids give an empty list, whereas no topic ids give an empty pair without any list.
  expect(her.getTopicsByRooms({ roomIds: [] })[0]).toHaveLength(0)
  expect(her.getTopics({ ids: [] })).toEqual([])
  // The order follows the activity, not the order of the requested ids.
  expect(her.getTopics({ ids: ["old", "new"] })[0]!.map(({ id }) => id)).toEqual(["new", "old"])
  expect(her.getCommentTopic({ roomId: "room", pinnedMessage: "message" })?.id).toBe("thread")
})
