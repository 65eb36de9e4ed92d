/*
 * Runs two signed-in sessions, hers and his, against a local service and checks which messages
 * count as unread for him. The situations in the table act on both sessions, often while his
 * connection is cut or his session restarted. One shared test then compares the outcome twice: in
 * his own database, and in what the service answers to his account. The sessions, the room and its
 * second topic live in module variables that are set up anew before each test. The helpers read
 * them when called, because a restart replaces his session in the middle of a situation.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { DEFAULT_TOPIC_ID, generateId, MessageState, TopicType } from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { meet, openSession, whenSynced } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
let place: { roomId: string; topicId: string }
/** A second topic of the room. */
let dinner: string

beforeEach(async () => {
  people = await meet()
  const { hers, his: other, roomId, topicId } = people
  her = hers
  his = other
  place = { roomId, topicId }
  dinner = (await her.http.createTopic({ roomId, name: "Dinner" })).data.id
  // Situations write to this topic or move messages there, so his device has to know it before
  // they begin.
  await vi.waitFor(() => expect(his.getTopic({ id: dinner })[0]).toBeDefined())
})
afterEach(async () => {
  vi.restoreAllMocks()
  // Faults stay set until they are cleared, and a situation that fails halfway may not get to
  // that.
  await control("clear-faults", people.ben)
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

const write = async (from: Api, text: string, fields: object = {}) => {
  const message = { id: generateId(), ...place, type: "TEXT", content: { message: text } } as const
  // `fields` is spread last, so a caller can replace the default topic, as with `{ topicId: dinner
  // }`.
  return (await from.http.createMessage({ ...message, ...fields })).data
}

/** His device loses the connection. */
const leave = async () => {
  // Both faults must be in place before the connection is dropped. Otherwise the client could
  // connect again at once, or still fetch over HTTP.
  for (const fault of [
    { frame: "CONNECT", status: 503 },
    { request: "*", drop: true },
  ])
    await control("fault", people.ben, fault)
  await control("drop", people.ben)
  await vi.waitFor(() => expect(his.synced).toBe(false))
}
const comeBack = async () => {
  await control("clear-faults", people.ben)
  // The faults are cleared first, or the service would refuse this attempt too.
  his.socket?.reconnect()
  await whenSynced(his)
}
const restart = async () => {
  // The old session ends before the faults are lifted, so it can't use the working connection to
  // catch up or to send read marks.
  await his.destroySession(false)
  await control("clear-faults", people.ben)
  his = (await openSession(people.ben)).api
  await whenSynced(his)
}

const openChat = async (chat: object = place) => {
  await his.getMessages({ ...place, ...chat })[1]?.()
  await vi.waitFor(() => expect(his.messagesSynced).toBe(true))
}
/** As the list does it when the viewer has seen everything in it. */
const read = async (chat: object = place) => {
  await openChat(chat)
  his.readAllTopicMessages({ ...place, ...chat })
}

/**
 * Covers all topics of the room, including comments. The state leaves out originals that were
 * moved away, removed messages and those still being sent; the type leaves out system messages.
 */
const unreadHere = () =>
  his.db
    .getCollection("Message")
    .filtered("roomId == $0 AND read == false AND type == $1", place.roomId, "TEXT")
    .snapshot()
    .filter(({ state }) => state === MessageState.NEW)
    .map(({ content }) => content?.message)
/** What a new device would show. */
const unreadAtService = async () => {
  // Her database supplies the list because his may lack messages. The read mark depends on who
  // asks, so the requests go through his session.
  const filter = "roomId == $0 AND type == $1 AND uuid != null"
  const known = her.db.getCollection("Message").filtered(filter, place.roomId, "TEXT").snapshot()
  const replies = await Promise.all(
    known.map(({ uuid }) => his.http.getMessageById(uuid!, place.roomId)),
  )
  return replies.flatMap(({ data: { read, state, content } }) =>
    read || state !== MessageState.NEW ? [] : content?.message,
  )
}

/**
 * After `act`, `unread` must hold on his device and at the service. `untold` is expected in
 * addition at the service only.
 */
type Situation = {
  act: () => Promise<unknown>
  /**
   * List the texts in sorted order: the local result is sorted before the comparison, but this
   * array isn't.
   */
  unread: string[]
  /** What the service can't learn before he has read the others. */
  untold?: string[]
}

/**
 * The keys complete the test title "unread stays …".
 */
const SITUATIONS: Record<string, Situation> = {
  "what others write while his message is waiting, also after a restart": {
    act: async () => {
      await openChat()
      await leave()
      const now = new Date().toISOString()
      const waiting = { id: generateId(), ...place, type: "TEXT" } as const
      const times = { created: now, modified: now, creatorId: his.currentUser!.id, read: true }
      const content = { message: "Late" }
      // Imitates a message still waiting to be sent. Its local time is before "Soup at six", but
      // it reaches the service after it. So his own message is the later one there, and being read
      // must not spread to hers.
      his.db.save("Message", { ...waiting, ...times, content, state: MessageState.PROCESSING })
      await write(her, "Soup at six")
      await control("clear-faults", people.ben)
      await his.http.createMessage({ ...waiting, content })
      await comeBack()
      await restart()
      await openChat()
      his.switchToTopic({ id: place.topicId, roomId: place.roomId })
    },
    unread: ["Soup at six"],
  },
  "what he hasn't seen in a chat to which he forwards a message": {
    act: async () => {
      await openChat()
      await write(her, "Soup at six")
      await vi.waitFor(() => expect(unreadHere()).toHaveLength(1))
      const id = generateId()
      const content = { message: "Forwarded" }
      await his.addRoomMessage({ id, ...place, type: "TEXT", content } as never)
      // The `uuid` is missing until the service has accepted the message, so this waits for the
      // forwarding to finish.
      await vi.waitFor(() => expect(his.db.getById("Message", id)?.uuid).toBeTruthy())
    },
    unread: ["Soup at six"],
  },
  "what is there before his own message that was moved to it without this device": {
    act: async () => {
      await write(her, "Hot", { topicId: dinner })
      // The copy in the other topic keeps this time, which is after "Hot". It is his own and
      // counts as read, yet it doesn't show that he has seen "Hot".
      const { uuid } = await write(his, "Soup at six")
      await leave()
      const move = { newRoomId: place.roomId, newTopicId: dinner, oldTopicId: place.topicId }
      await her.http.moveMessages({ ...move, messageUuids: [uuid] })
      await comeBack()
      await openChat()
    },
    unread: ["Hot"],
  },
  "what is new, but not what he has read and was moved without this device": {
    act: async () => {
      const { uuid } = await write(her, "Hot")
      await read()
      await leave()
      const move = { newRoomId: place.roomId, newTopicId: dinner, oldTopicId: place.topicId }
      // The service counts the copy as unread, since he hasn't read the new topic that far.
      // `keepMovedRead` recognises it by the creator and time of the original, which he has read.
      await her.http.moveMessages({ ...move, messageUuids: [uuid] })
      await write(her, "Soup at six")
      await comeBack()
      await openChat()
    },
    unread: ["Soup at six"],
  },
  "what he missed before the last message, if he only saw that one and closed the client": {
    act: async () => {
      await read()
      await leave()
      for (const text of ["One", "Two", "Three"]) await write(her, text)
      await control("clear-faults", people.ben)
      const request = "GET /v2/rooms/*/messages/history"
      // The delay keeps "One" and "Two" away from his device while he reads, so only the last
      // message can be marked.
      await control("fault", people.ben, { request, delay: 5000 })
      his.socket?.reconnect()
      await whenSynced(his)
      // Not awaited, because he has to read while this request is still pending.
      his.syncMessages(place)
      his.readAllTopicMessages(place)
      await restart()
      await openChat()
    },
    unread: ["One", "Two"],
    untold: ["Three"],
  },
  "nothing, if he sees the last message before those that he has missed": {
    act: async () => {
      await read()
      await leave()
      for (const text of ["One", "Two"]) await write(her, text)
      await comeBack()
      // He may have only the last message at this point. The second reading covers the fetched
      // ones, after which nothing holds back the read mark.
      his.readAllTopicMessages(place)
      await read()
    },
    unread: [],
  },
  "what is in another topic, on a new device": {
    act: async () => {
      await write(her, "Hot", { topicId: dinner })
      await write(her, "Soup at six")
      await read()
      // Without `false`, unlike in `restart`, as the next session stands for a new device that
      // learns from the service what was read.
      await his.destroySession()
      his = (await openSession(people.ben)).api
    },
    unread: ["Hot"],
  },
  "comments, in the view of all topics": {
    act: async () => {
      const { uuid } = await write(her, "What do you think?")
      const thread = { name: "Comments", type: TopicType.Comment, pinnedMessage: uuid }
      const { data } = await her.http.createTopic({ roomId: place.roomId, ...thread })
      await write(her, "Hot", { topicId: data.id })
      // The comment must have arrived, or reading the whole room would have nothing to mark by
      // mistake.
      await vi.waitFor(() => expect(unreadHere()).toContain("Hot"))
      await read({ topicId: DEFAULT_TOPIC_ID })
    },
    unread: ["Hot"],
  },
  "nothing, if the last message that he read offline was deleted before he is back": {
    act: async () => {
      await write(her, "Soup")
      const { uuid } = await write(her, "at six")
      // He reads without a connection afterwards, so both messages must be on his device before he
      // leaves.
      await vi.waitFor(() => expect(unreadHere()).toHaveLength(2))
      await leave()
      his.readAllTopicMessages(place)
      await her.http.deleteMessages({ ...place, messageUuids: [uuid] })
      await comeBack()
    },
    unread: [],
  },
  "nothing in a room whose history the service refuses": {
    act: async () => {
      await write(her, "Soup")
      await vi.waitFor(() => expect(unreadHere()).toHaveLength(1))
      const request = "GET /v2/rooms/*/messages/history"
      await control("fault", people.ben, { request, status: 403 })
      await his
        .getMessages(place)[1]?.()
        ?.catch(() => {})
      // The refused request also has to end the loading. He can then read what is stored, and the
      // service must still learn of it.
      await vi.waitFor(() => expect(his.messagesSynced).toBe(true))
      his.readAllTopicMessages(place)
      await restart()
    },
    unread: [],
  },
}

test.each(Object.entries(SITUATIONS))("unread stays %s", async (_, situation) => {
  const { act, unread, untold = [] } = situation
  await act()
  // Read marks reach the database and the service with some delay, so both comparisons are
  // repeated until they hold together.
  await vi.waitFor(async () => {
    expect(unreadHere().sort()).toEqual(unread)
    expect((await unreadAtService()).sort()).toEqual([...unread, ...untold].sort())
  })
})

test("the service learns of the last message by others, so that it tells his other devices", async () => {
  const { uuid } = await write(her, "Soup at six")
  // His own message is now the last in the topic, but the one reported must be hers.
  await write(his, "Fine")
  await read()
  const tell = vi.spyOn(his.socket!, "switchToTopic")
  his.switchToTopic({ id: place.topicId, roomId: place.roomId })
  expect(tell.mock.calls[0]?.[0]?.lastMessage?.uuid).toBe(uuid)
})
