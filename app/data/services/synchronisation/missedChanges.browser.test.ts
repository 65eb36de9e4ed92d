/*
 * Lets two clients of different people talk to a local service, makes one of them miss something,
 * and checks what it knows after catching up. An event is usually missed because its handler is
 * stubbed, or because the websocket is cut. The other person then changes data over HTTP, and a
 * synchronisation or opening the chat has to bring the change. The sessions and the current room
 * are shared variables that are set up anew before each test, and the helpers read them when they
 * are called.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest"
import {
  EventContentType,
  EventType,
  generateId,
  MessageState,
  noop,
  RoomType,
  TopicType,
} from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { meet, openSession, whenSynced } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
/**
 * A test may replace this to work in another room: `write` and `openChat` then use that room, too.
 */
let place: { roomId: string; topicId: string }

beforeEach(async () => {
  people = await meet()
  const { hers, his: other, roomId, topicId } = people
  her = hers
  his = other
  place = { roomId, topicId }
})
afterEach(async () => {
  // The stubs go first, so that the sessions are closed with the real methods. `his` is read only
  // now, so a session that a test has opened again is closed as well.
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

/**
 * Sends over HTTP directly, without the sender's client storing the message first. `fields` is
 * spread last, so a `topicId` in it replaces the one of `place`. The result is the record of the
 * service, with the `uuid` that other requests need.
 */
const write = async (from: Api, text: string, fields: object = {}) => {
  const message = { id: generateId(), ...place, type: "TEXT", content: { message: text } } as const
  return (await from.http.createMessage({ ...message, ...fields })).data
}
const openChat = async (api: Api) => {
  // The second element of the returned pair starts the fetching. It can be absent, hence the
  // optional call.
  await api.getMessages(place)[1]?.()
  await vi.waitFor(() => expect(api.messagesSynced).toBe(true))
  api.switchToTopic({ id: place.topicId, roomId: place.roomId })
}

test("reactions from the time without a connection arrive, even after newer ones", async () => {
  const [first, second] = [await write(her, "one"), await write(her, "two")]
  await openChat(his)
  const reactionsTo = ({ uuid }: { uuid: string }) =>
    his.getReactions({ messageUUID: uuid })[0]!.map(({ content }) => content)
  const react = ({ uuid }: { uuid: string }) =>
    her.http.toggleReaction({ ...place, uuid, content: "👍" })

  // The stub swallows the event of the first reaction. It may only be removed once the event has
  // arrived, or the real handler would get it and nothing would be missed.
  const missed = vi.spyOn(his, "updateReactionsFromEvent").mockResolvedValue()
  await react(first)
  await vi.waitFor(() => expect(JSON.stringify(missed.mock.calls)).toContain("👍"))
  missed.mockRestore()
  // This reaction arrives live, after the missed one. If it moved the mark of the topic forward,
  // the next request would ask only for later changes, and the first reaction would never come.
  await react(second)
  await vi.waitFor(() => expect(reactionsTo(second)).toEqual(["👍"]))
  // Proves that the first reaction is really missing before the topic is opened again.
  expect(reactionsTo(first)).toEqual([])
  his.switchToTopic({ id: place.topicId, roomId: place.roomId })
  await vi.waitFor(() => expect(reactionsTo(first)).toEqual(["👍"]))
})

test("without a websocket, an open topic learns of new comments", async () => {
  const { uuid } = await write(her, "What do you think?")
  const thread = { ...place, name: "Soup", type: TopicType.Comment, pinnedMessage: uuid }
  const topicId = (await her.http.createTopic(thread)).data.id
  await openChat(his)
  // Keeps the client from connecting again after the drop, so that the comment can't come over the
  // websocket.
  vi.spyOn(his.socket!, "open").mockReturnValue()
  await control("drop", people.ben)
  await vi.waitFor(() => expect(his.socket?.connected).toBe(false))
  await write(her, "Salt", { topicId })
  his.switchToTopic({ id: place.topicId, roomId: place.roomId })
  await vi.waitFor(() => expect(his.getCommentsCountPerMessage(uuid)[0]?.count).toBe(1))
})

test.each([false, true])(
  "the shown chat is synchronised with the rooms, comments: %s",
  async (isCommentsMode) => {
    const { uuid } = await write(her, "What do you think?")
    const type = isCommentsMode ? TopicType.Comment : TopicType.Standard
    const thread = { roomId: place.roomId, name: "Soup", type, pinnedMessage: uuid }
    const topicId = (await her.http.createTopic(thread)).data.id
    his.setShownChat({ roomId: place.roomId, topicId, isCommentsMode })
    // The stub stays until the end of the test, so the message can only get into the database
    // through `sync`.
    const missed = vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
    const { id } = await write(her, "Salt", { topicId })
    await vi.waitFor(() => expect(missed).toHaveBeenCalled())
    await his.sync()
    await vi.waitFor(() => expect(his.getMessage({ id })[0]).toBeDefined())
  },
)

test("the rooms list forgets messages that were deleted without a connection", async () => {
  const texts = Array.from({ length: 12 }, (_, index) => `${index}`)
  const uuids: string[] = []
  for (const text of texts) uuids.push((await write(her, text)).uuid)
  // This list is live: the same array is checked again at the end, without another query.
  const [newest] = his.getLastUserMessages(place)
  await vi.waitFor(() => expect(newest?.at(0)?.content?.message).toBe(texts.at(-1)))
  const missed = vi.spyOn(his, "updateMessagesFromEvent").mockResolvedValue()
  await her.http.deleteMessages({ ...place, messageUuids: uuids })
  await vi.waitFor(() => expect(missed).toHaveBeenCalled())
  await his.syncRooms()
  // All twelve messages are deleted, so no older one can move up and the list has to become empty.
  await vi.waitFor(() => expect(newest).toHaveLength(0))
})

test("changes that wait for earlier ones don't jump back meanwhile", async () => {
  const [room, viewer] = [her.getRoom({ id: place.roomId })[0]!, her.currentUser!]
  // None of these is awaited yet, so the second change of the room and the second one of the
  // profile start while the first is still being saved.
  const saving = [
    her.updateRoom({ id: place.roomId, name: "Boats" }),
    her.updateRoom({ id: place.roomId, donationsOn: true }),
    her.updateProfile({ about: "Soup" }),
    her.updateProfile({ intro: "https://x.y/i" }),
  ]
  // Collects each value seen by the listeners, which are added after the changes have begun. The
  // two new values make a size of 2. If a field returned to its old value for a moment, that would
  // be a third entry.
  const shown = new Set<unknown>()
  room.addListener(() => shown.add(room.donationsOn))
  viewer.addListener(() => shown.add(viewer.intro))
  await Promise.all(saving)
  expect([...shown]).toEqual(expect.arrayContaining([true, "https://x.y/i"]))
  expect(shown.size).toBe(2)
})

test("a refused change returns to the value from another device", async () => {
  const room = her.getRoom({ id: place.roomId })[0]!
  // The refusal comes after half a second, which leaves time for the event of the other device to
  // arrive while the change is still waiting.
  await control("fault", people.ann, { request: "PATCH *", status: 403, delay: 500, times: 1 })
  const refused = her.updateRoom({ id: place.roomId, paymentRule: "SUBSCRIPTION" })
  const event = { id: place.roomId, paymentRule: "PAY_PER_POST" } as never
  await her.updateRoomFromEvent(event, { event: EventType.ROOM_UPDATED } as never)
  // The viewer's own choice stays visible while it is being saved. The value from the event has to
  // be remembered meanwhile, because the refusal must lead to that one and not to the value before
  // the change.
  expect(room.paymentRule).toBe("SUBSCRIPTION")
  await expect(refused).rejects.toThrow()
  expect(room.paymentRule).toBe("PAY_PER_POST")
})

test("a late answer about all rooms undoes nothing that has happened meanwhile", async () => {
  const create = async (name: string) =>
    (await her.http.createRoom({ type: RoomType.GROUP, name, opened: true })).data.id
  const [previewed, left] = [await create("Previewed"), await create("Left")]
  await his.joinRoom({ id: left })
  await his.peekToRoom({ id: previewed })
  const roomOf = (id: string) => his.getRoom({ id })[0]

  // The service carries out the request at once but holds back the answer for 1500 ms. So the
  // answer describes the rooms as they were before the changes below.
  const late = { request: "POST /v1/rooms", isCarriedOut: true, delay: 1500, times: 1 }
  await control("fault", people.ben, late)
  const request = vi.spyOn(his.http, "syncRooms")
  const synchronising = his.syncRooms()
  await vi.waitFor(() => expect(request).toHaveBeenCalled())
  // The request has only left the client so far. These 200 ms let the service carry it out before
  // anything changes, and are well below the delay of the answer.
  await new Promise((resolve) => setTimeout(resolve, 200))
  await her.updateRoom({ id: place.roomId, name: "Holidays" })
  await his.leaveRoom({ id: left })
  // Not awaited, so that the late answer may also arrive while the viewer is still joining.
  const joining = his.joinRoom({ id: previewed })
  await vi.waitFor(() => expect(roomOf(place.roomId)?.name).toBe("Holidays"))
  await synchronising
  // The name was already right before the answer came. Checking it again shows that the older name
  // in the answer hasn't replaced it.
  expect(roomOf(place.roomId)?.name).toBe("Holidays")
  expect(roomOf(left)).toBeUndefined()
  expect(roomOf(previewed)).toBeDefined()
  await joining
  expect(roomOf(previewed)?.isPeeked).toBe(false)
})

test("posts are fetched again when the synchronisation brings other rights", async () => {
  const { data: channel } = await her.http.createRoom({
    type: RoomType.CHANNEL,
    name: "Club",
    contacts: [String(people.ben.id)],
  })
  // From here on, `write` and `openChat` use the channel.
  place = { roomId: channel.id, topicId: channel.topics![0]!.id! }
  const fields = { paymentRule: "SUBSCRIPTION" }
  const { id } = await write(her, "The secret bay is behind the old mill", fields)
  await his.syncRooms()
  await openChat(his)
  // Reads the stored record, so the check at the end passes only if the message itself has been
  // replaced.
  const read = () => his.db.getById("Message", id)?.content?.message
  expect(read()).toBeUndefined()
  const missed = vi.spyOn(his, "updateRoomFromEvent").mockResolvedValue()
  // As an administrator he has the access "team" instead of "member". It no longer matches the
  // access stored with his history, so the messages count as unknown and are fetched again from
  // the start.
  await her.changeAdmins({ roomId: channel.id, ids: [his.currentUser!.id], isAdd: true })
  await vi.waitFor(() => expect(missed).toHaveBeenCalled())
  // The chat of another room doesn't have to wait for them.
  const wait = vi.fn()
  his.onMessagesSynced(wait)
  await his.syncRooms()
  // The pattern asks for the last word, so the first words of the post wouldn't be enough.
  await vi.waitFor(() => expect(read()).toMatch(/mill$/))
  expect(wait).not.toHaveBeenCalled()
})

test("what was read without a connection stays read after a restart", async () => {
  const { uuid } = await write(her, "Soup at six")
  await vi.waitFor(() => expect(his.getUnreadMessagesV2(place)).toBe(1))
  // The fault has to be in place before the connection is dropped. Otherwise the client could
  // connect again at once and report the message as read.
  await control("fault", people.ben, { frame: "CONNECT", status: 503 })
  await control("drop", people.ben)
  await vi.waitFor(() => expect(his.socket?.connected).toBe(false))
  his.readAllTopicMessages(place)
  await his.destroySession(false)

  await control("clear-faults", people.ben)
  // Replaces the shared variable, so the new session is the one that is closed after the test.
  his = (await openSession(people.ben)).api
  await whenSynced(his)
  await vi.waitFor(async () => {
    // Asks the service from her side: that his own device shows the message as read would prove
    // nothing about what was sent.
    const { data: viewers } = await her.getMessageViewers({ ...place, messageUUID: uuid })
    expect(viewers).toEqual([his.currentUser!.id])
  })
})

test("messages that were read stay read if they are moved without this device", async () => {
  const name = "Dinner"
  const dinner = (await her.http.createTopic({ roomId: place.roomId, name })).data.id
  const unread = await write(her, "The oven is broken", { topicId: dinner })
  const read = [await write(her, "Soup at six?"), await write(her, "Or at seven?")]
  await openChat(his)
  his.readAllTopicMessages(place)
  const unreadIds = () => his.getUnreadMessages({ roomId: place.roomId })[0]!.map(({ id }) => id)
  // The two messages in the opened topic are read now, and the one in the other topic isn't.
  expect(unreadIds()).toEqual([unread.id])

  const missed = vi.spyOn(his, "moveMessagesFromEvent").mockReturnValue()
  const messageUuids = read.map(({ uuid }) => uuid)
  const { roomId, topicId: oldTopicId } = place
  // Puts the two read messages into the topic with the unread one. If the client took them for new
  // messages there, they would show up as unread.
  await her.http.moveMessages({ newRoomId: roomId, newTopicId: dinner, oldTopicId, messageUuids })
  await vi.waitFor(() => expect(missed).toHaveBeenCalled())
  await his.syncRooms()
  expect(unreadIds()).toEqual([unread.id])
  await openChat(his)
  const [written] = his.getLastUserMessages({ roomId, topicId: dinner, count: 9 })
  // One message was in this topic from the start and two were moved there. The limit of 9 leaves
  // room for any surplus.
  expect(written).toHaveLength(3)
  expect(unreadIds()).toEqual([unread.id])
})

test.each([true, false])(
  "a message that was sent late doesn't hide what others have written before, chat was opened: %s",
  async (wasOpened) => {
    // An opened room continues from the mark of its history, and one that was never opened from
    // the mark of its recent messages. Both ways have to find her message.
    if (wasOpened) await openChat(his)
    const now = new Date().toISOString()
    const waiting = {
      id: generateId(),
      ...place,
      type: "TEXT",
      content: { message: "Late" },
    } as const
    const times = { created: now, modified: now, creatorId: his.currentUser!.id }
    // Stands for a message that he has written but that hasn't reached the service yet.
    his.db.save("Message", { ...waiting, ...times, state: MessageState.PROCESSING, read: true })
    const missed = vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
    await write(her, "Soup at six")
    // The service gets his message after hers, so the last message of the room is his own and
    // already read. A client that looked only at this one would never learn of hers.
    await his.http.createMessage(waiting)
    await vi.waitFor(() => expect(missed).toHaveBeenCalledTimes(2))
    await his.sync()
    const unread = () => his.getUnreadMessages(place)[0]!.map(({ content }) => content?.message)
    await vi.waitFor(() => expect(unread()).toEqual(["Soup at six"]))
  },
)

test("what was missed in several rooms is fetched for one room after the other", async () => {
  vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
  for (const name of ["Boats", "Cakes"]) {
    const { id: roomId } = (await his.http.createRoom({ type: RoomType.GROUP, name })).data
    const topicId = (await his.http.createTopic({ roomId, name: "Dinner" })).data.id
    await his.syncRooms()
    await his.syncMessages({ roomId })
    // The room needs a mark before the next message is written. Only then is that message newer
    // than the mark, so that there is something to catch up on.
    await vi.waitFor(() => expect(his.getRoom({ id: roomId })[0]?.synced).toBeTruthy())
    await write(his, name, { roomId, topicId })
  }
  // The answer never comes, so the first room is never finished. A client that fetched the rooms
  // side by side would send a second request.
  const fetch = vi
    .spyOn(his.http, "getMessagesBySynced")
    .mockReturnValue(new Promise(noop) as never)
  // Not awaited, because it may wait for the answer that never comes.
  his.sync()
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled())
  expect(fetch).toHaveBeenCalledOnce()
})

describe("what the viewer has read on another device", () => {
  let dinner: string
  beforeEach(async () => {
    dinner = (await her.http.createTopic({ roomId: place.roomId, name: "Dinner" })).data.id
    await vi.waitFor(() => expect(his.getTopic({ id: dinner })[0]).toBeDefined())
  })
  // Confirms over his own connection but changes nothing in his database. For this client, it
  // looks as if another device had read the message.
  const readElsewhere = ({ uuid, topicId }: { uuid: string; topicId?: string | null }) => {
    const message = { sourceId: uuid, roomId: place.roomId, topicId }
    his.socket!.confirmMessage({ sourceEvent: EventType.MESSAGE_ADDED, read: true, ...message })
  }
  const unread = () =>
    his.getUnreadMessages({ roomId: place.roomId })[0]!.map(({ content }) => content?.message)
  // The confirmation has no answer to wait for, so the service may handle it after the first
  // synchronisation. Hence each attempt synchronises again.
  const syncUntil = (expected: string[]) =>
    vi.waitFor(async () => {
      await his.sync()
      expect(unread()).toEqual(expected)
    })

  test("is read here, too, in all topics", async () => {
    const sent = [await write(her, "Hot", { topicId: dinner }), await write(her, "Soup at six")]
    await vi.waitFor(() => expect(unread()).toHaveLength(2))
    for (const message of sent) readElsewhere(message)
    await syncUntil([])
  })

  test("is read here in the end, however many other topics are unread", async () => {
    const names = Array.from({ length: 11 }, (_, index) => `Topic ${index}`)
    const read = await write(her, "Hot", { topicId: dinner })
    for (const name of names) {
      const { data: topic } = await her.http.createTopic({ roomId: place.roomId, name })
      await write(her, name, { topicId: topic.id })
    }
    // Together with the eleven topics and the first message, 13 messages in 13 topics are unread.
    // The two that are read elsewhere are the oldest and the newest, with all the unread ones
    // between them.
    const last = await write(her, "Soup at six")
    await vi.waitFor(() => expect(unread()).toHaveLength(13))
    for (const message of [read, last]) readElsewhere(message)
    await vi.waitFor(async () => {
      await his.sync()
      // Both sides are sorted because the order of the topics doesn't matter here.
      expect(unread().sort()).toEqual(names.sort())
    })
  })

  test.each(["before", "after"])(
    "doesn't hide an unread message in another topic if it was read %s this device has returned",
    async (time) => {
      await openChat(his)
      const missed = vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
      await write(her, "Hot", { topicId: dinner })
      // The unread message is older and in another topic. A client that took everything before the
      // last read message as read would hide it.
      const last = await write(her, "Soup at six")
      await vi.waitFor(() => expect(missed).toHaveBeenCalledTimes(2))
      if (time === "before") {
        readElsewhere(last)
        return syncUntil(["Hot"])
      }
      await syncUntil(["Soup at six"])
      // The handler is called directly below, so the stub has to be gone by then.
      missed.mockRestore()
      const { data } = await his.http.getMessageById(last.uuid, place.roomId)
      const frame = { event: EventType.MESSAGE_CHANGED, contentType: EventContentType.MESSAGE }
      await his.updateMessageFromEvent({ ...data, read: true }, frame)
      await vi.waitFor(() => expect(unread()).toEqual(["Hot"]))
    },
  )

  test("also shows in a room that was never opened here", async () => {
    const missed = vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
    const hot = await write(her, "Hot", { topicId: dinner })
    await write(her, "Soup at six")
    await vi.waitFor(() => expect(JSON.stringify(missed.mock.calls)).toContain("Soup at six"))
    await his.sync()
    missed.mockRestore()
    const last = await write(her, "Or at seven")
    // There are three messages in two topics, and two entries are expected.
    await vi.waitFor(() => expect(unread()).toHaveLength(2))
    const { data } = await his.http.getMessageById(last.uuid, place.roomId)
    const frame = { event: EventType.MESSAGE_CHANGED, contentType: EventContentType.MESSAGE }
    await his.updateMessageFromEvent({ ...data, read: true }, frame)
    // Reading the last message also covers the earlier one in its topic, but not the one in the
    // other topic.
    await vi.waitFor(() => expect(unread()).toEqual(["Hot"]))

    vi.spyOn(his, "updateMessageFromEvent").mockResolvedValue()
    readElsewhere(hot)
    // Gives the room a newer last message, so the next synchronisation has something to fetch and
    // can learn on the way that the older message was read.
    await write(his, "Fine")
    await his.sync()
    expect(unread()).toEqual([])
    // Set up after the first synchronisation, so it counts only the requests of the second.
    // Nothing has changed in between, so there must be none.
    const fetch = vi.spyOn(his.http, "getMessagesBySynced")
    await his.sync()
    expect(fetch).not.toHaveBeenCalled()
  })
})
