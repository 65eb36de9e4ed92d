/*
 * Runs two users' sessions against a local service and checks what each of them has stored after
 * messages are sent, edited, moved, read, deleted or synchronised. `beforeEach` lets the two meet
 * in a room, and `place` names the room and topic that the helpers fall back on. `send` is the
 * usual start: it stores a message as waiting, sends it and goes on once both stores hold it as
 * new. `control` makes the service refuse, delay, drop or push something, so that failures and
 * events in the wrong order can be played through. What crosses the service arrives later, so such
 * checks poll with `vi.waitFor`, while checks without it demand that the result is there already.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import {
  DEFAULT_TOPIC_ID,
  EventContentType,
  EventType,
  generateId,
  MessageState,
  noop,
} from "@/foundation"
import { fileExists, mediaDirectory, writeFile } from "@/platform/files"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"
import { storeRooms } from "../rooms/storeRooms"
import { meet } from "../testSession"

/**
 * Assigned anew before each test, so helpers that read `place` work only once a test is running,
 * not while the module loads.
 */
let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
let place: { roomId: string; topicId: string }

beforeEach(async () => {
  people = await meet()
  her = people.hers
  his = people.his
  place = { roomId: people.roomId, topicId: people.topicId }
})
// The spies go first, so that the sessions are closed with the real methods and not with a mocked
// socket or request.
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

/**
 * Gives undefined as long as the message isn't stored, which lets a test poll for one that is
 * still on its way.
 */
const textOf = (api: Api, id: string) => api.db.getById("Message", id)?.content?.message
const stateOf = (api: Api, id: string) => api.db.getById("Message", id)?.state
/**
 * `getMessages` returns a list and a function that fetches. Only the list is used here, so this
 * shows what the store holds. `scope` can replace the topic, and the room stays the one from
 * `place` unless it is given, too.
 */
const listed = (api: Api, scope: object = place) =>
  api.getMessages({ ...place, ...scope })[0]!.map(({ content }) => content?.message)

/**
 * `values` are spread last and can replace anything, such as the topic, the type or the times.
 * There is no uuid unless it is passed in: a message that is sent has one by the time `send`
 * returns it.
 */
const createMessage = (text: string, values: object = {}) => {
  const now = new Date().toISOString()
  const times = { created: now, modified: now }
  const content = { message: text }
  return {
    id: generateId(),
    ...place,
    ...times,
    type: "TEXT",
    paymentRule: "FREE",
    content,
    ...values,
  } as const
}

/**
 * The stored row gets the state and the creator, but the message is returned without them, so that
 * `addMessage` is given only what was written.
 */
const prepare = <Written extends { id: string }>(from: Api, message: Written): Written => {
  const state = MessageState.PROCESSING
  from.db.save("Message", { ...message, state, creatorId: from.currentUser!.id })
  return message
}

/** Sends a text and waits until both users have it. */
const send = async (from: Api, text: string, values: object = {}) => {
  const message = prepare(from, createMessage(text, values))
  await from.addMessage(message)
  // The sender's row has to leave PROCESSING and the other user's row has to appear. Waiting for
  // both keeps later steps from running ahead of the event.
  await vi.waitFor(() => {
    for (const api of [her, his]) expect(stateOf(api, message.id)).toBe(MessageState.NEW)
  })
  // This is the stored object and it follows later changes: tests read `message.state` again
  // without another lookup. Values that are destructured from it stay as they were at that moment.
  return her.db.getById("Message", message.id)!
}

/**
 * `syncMessages` can resolve before everything has been stored, so the flag has to be awaited
 * separately.
 */
const openChat = async (api: Api) => {
  await api.syncMessages(place)
  await vi.waitFor(() => expect(api.messagesSynced).toBe(true))
}

test("changes of a message reach the other user", async () => {
  const { id, uuid, type, created, modified, creatorId } = await send(her, "Soup at six")
  expect(his.getUnreadMessages(place)[0]).toHaveLength(1)
  expect(her.getUnreadMessages(place)[0]).toHaveLength(0)
  expect(his.db.getById("Room", place.roomId)?.lastMessage?.id).toBe(id)

  await openChat(his)
  his.readAllTopicMessages(place)
  expect(his.getUnreadMessages(place)[0]).toHaveLength(0)
  // The call above doesn't wait for the service to learn of the reading, so the viewers are asked
  // for until he is among them.
  await vi.waitFor(async () => {
    const { data: viewers } = await her.getMessageViewers({ ...place, messageUUID: uuid! })
    expect(viewers).toEqual([his.currentUser!.id])
  })
  // The result isn't returned here but lands in the stored statistic, which is polled below.
  her.fetchMessagesViews({ ...place, limit: 5 })
  await vi.waitFor(() => expect(her.getMessageStatistic({ uuid })[0]?.views).toBe(1))

  const times = { created, modified }
  const edited = {
    id,
    uuid: uuid!,
    ...place,
    type,
    ...times,
    creatorId,
    paymentRule: "FREE" as const,
  }
  await her.updateMessage({ ...edited, content: { message: "Soup at seven" } })
  await vi.waitFor(() => expect(textOf(his, id)).toBe("Soup at seven"))

  const move = { roomId: place.roomId, topicName: "kitchen", oldTopicId: place.topicId }
  // With a `topicName` and no `topicId`, the messages go to a new topic, and its id is what comes
  // back.
  const topicId = (await her.moveMessages({ ...move, messageIds: [id] }))!
  await vi.waitFor(() => expect(listed(his, { topicId })).toContain("Soup at seven"))
  expect(listed(his)).not.toContain("Soup at seven")
  // The move puts a copy into the new topic, so the rest of the test goes on with the id of the
  // room's last message and no longer with `id`.
  const copy = his.db.getById("Room", place.roomId)!.lastMessage!
  expect(copy).toMatchObject({ topicId, content: { message: "Soup at seven" } })
  await vi.waitFor(() => expect(listed(her, { topicId })).toContain("Soup at seven"))
  // It is in this topic already, and must not be copied.
  await her.moveMessages({ ...move, topicId, messageIds: [copy.id] })

  expect(await her.deleteMessages({ ids: [copy.id] })).toBe(true)
  await vi.waitFor(() => expect(stateOf(his, copy.id)).toBe(MessageState.REMOVED))
  // Null is only right if nothing in the room can take the place of the deleted message. A second
  // copy, made by the repeated move above, would show up here.
  expect(his.db.getById("Room", place.roomId)?.lastMessage).toBeNull()
})

test("comments stay off if they are turned off a second time before the first answer", async () => {
  const { id, uuid, roomId, commentsEnabled } = await send(her, "Soup at six")
  // Only the first toggle is held back for 300 ms, so the second one is made while the first has
  // no answer yet.
  await control("fault", people.ann, { request: "*/comments/toggle", delay: 300, times: 1 })
  // Both calls get the same `commentsEnabled`, read before either of them, and so both ask for
  // comments to be off. If each simply flipped the current value, the second would turn them on
  // again.
  const message = { id, uuid: uuid!, roomId, commentsEnabled }
  await Promise.all([her.toggleCommentPerMessage(message), her.toggleCommentPerMessage(message)])
  expect((await her.http.getMessageById(message.uuid, roomId)).data?.commentsEnabled).toBe(false)
  expect(her.db.getById("Message", id)?.commentsEnabled).toBe(false)
})

test("a refused move reports the reason, and leaves no empty topic", async () => {
  const { id } = await send(her, "Stay")
  const refusal = { request: "POST /v1/rooms/*/messages/move", status: 403, message: "No" }
  await control("fault", people.ann, { ...refusal, times: 1 })
  const move = { roomId: place.roomId, topicName: "nowhere", oldTopicId: place.topicId }
  // The caller needs the service's own words, so the error has to keep the response and not just
  // the status.
  await expect(her.moveMessages({ ...move, messageIds: [id] })).rejects.toMatchObject({
    response: { data: { message: "No" } },
  })
  // The topic is created before the messages are moved, so a refused move has to delete it again.
  // He sees this as a topic whose state is DELETED, and the query is live, so it can be set up
  // before the topic has reached him.
  const topics = his.db.getCollection("Topic").filtered('name == "nowhere"')
  await vi.waitFor(() => expect(topics[0]?.state).toBe("DELETED"))
  expect(listed(her)).toContain("Stay")
})

test("repeated and reordered events leave one correct message", async () => {
  const show = vi.spyOn(his, "showMessageNotification")
  const { id, uuid, creatorId } = await send(her, "one")
  // Pushes a frame straight to his connection. This way the test decides on the order and the
  // content of the events, whatever she has really sent.
  const toHim = async (event: EventType, data: object) => {
    await control("push", people.ben, {
      frame: { event, contentType: EventContentType.MESSAGE, data },
    })
  }
  // Minutes from now: `at(-5)` is older than the message sent above, while `at(1)` to `at(3)` are
  // newer.
  const at = (minute: number) => new Date(Date.now() + minute * 60_000).toISOString()
  // Describes the message from above again, with the same id and uuid, unless `values` make it
  // another one.
  const message = (values: object) => ({
    ...createMessage("one"),
    id,
    uuid,
    creatorId,
    state: MessageState.NEW,
    isRead: false,
    ...values,
  })

  // The first 18 characters of the uuid are kept, and the 16 digits of the id form its last two
  // groups. An id and a uuid that belong together are built this way three times in this test.
  const twin = "1234123412341234"
  const other = { id: twin, uuid: `${uuid!.slice(0, 18)}-1234-123412341234` }
  // The same message twice at once must become one row and one notification, even if the second
  // event comes while the first is being handled.
  await Promise.all([
    toHim(EventType.MESSAGE_ADDED, message({ ...other, created: at(-5) })),
    toHim(EventType.MESSAGE_ADDED, message({ ...other, created: at(-5) })),
  ])
  // This edit, dated two minutes ahead, is the newest version. The two events after it repeat the
  // original and an edit dated `at(1)`, and neither may bring back its text.
  await toHim(
    EventType.MESSAGE_CHANGED,
    message({ state: "EDITED", modified: at(2), content: { message: "two" } }),
  )
  await toHim(EventType.MESSAGE_ADDED, message({}))
  await toHim(EventType.MESSAGE_CHANGED, message({ modified: at(1), content: { message: "old" } }))
  // Ids are chosen by the senders, so another message can have the same one.
  const forged = message({ uuid: `ffffffff${uuid!.slice(8)}`, modified: at(3), state: "REMOVED" })
  // It has the id of the stored message and the latest date, so matching by id alone would remove
  // the real one. Only the first eight characters of the uuid differ.
  await toHim(EventType.MESSAGE_CHANGED, forged)
  await toHim(EventType.MESSAGE_REMOVED, { state: "REMOVED", messageUuids: [forged.uuid] })
  const early = `${uuid!.slice(0, 18)}-8765-432187654321`
  // Nothing with this uuid is stored yet. The removal has to be remembered, so that the message is
  // stored as REMOVED when it is added a moment later.
  await toHim(EventType.MESSAGE_REMOVED, { state: "REMOVED", messageUuids: [early] })
  await toHim(EventType.MESSAGE_ADDED, message({ id: "8765432187654321", uuid: early }))
  // Several checks below don't wait. They rely on this message, the last one pushed so far, being
  // handled after the others.
  await vi.waitFor(() => expect(stateOf(his, "8765432187654321")).toBe(MessageState.REMOVED))
  const foreign = { ...his.db.getById("Room", place.roomId)!.toJSON(), id: "foreign", topics: [] }
  // A room that arrives with a last message must not be linked to a stored message that merely has
  // the same id. The uuids differ, so the room gets none.
  storeRooms(his.db, [{ ...foreign, lastMessage: { ...forged, state: "NEW" } } as never])
  expect(his.db.getById("Room", "foreign")?.lastMessage).toBeNull()

  expect(his.db.getById("Message", id)).toMatchObject({
    state: "EDITED",
    content: { message: "two" },
  })
  // These are the edited message and its twin. The one that was removed before it arrived doesn't
  // count.
  expect(his.getUnreadMessages(place)[0]).toHaveLength(2)
  // The older message has arrived last.
  expect(his.db.getById("Room", place.roomId)?.lastMessage?.id).toBe(id)
  // One for "one" and one for the twin: repeats, edits and the removed message add nothing.
  expect(show).toHaveBeenCalledTimes(2)

  const edited = { id: "5678567856785678", uuid: `${uuid!.slice(0, 18)}-5678-567856785678` }
  // Here the edit comes before the message itself, which is then added twice. All three events
  // together may cause just one more notification, the third.
  await toHim(EventType.MESSAGE_CHANGED, message({ ...edited, state: "EDITED", modified: at(2) }))
  for (let time = 0; time < 2; time += 1) await toHim(EventType.MESSAGE_ADDED, message(edited))
  await vi.waitFor(() => expect(show).toHaveBeenCalledTimes(3))
})

test("only messages that aren't on the screen cause a notification", async () => {
  const show = vi.spyOn(his, "showMessageNotification")
  const hide = his.setShownChat({ ...place, isCommentsMode: false })
  await send(her, "seen")
  his.readAllTopicMessages(place)
  // The next chat is shown before the previous one is hidden, so `hide` is called for a chat that
  // has already been replaced.
  his.setShownChat({ roomId: "another", topicId: "1", isCommentsMode: false })
  hide()
  // His topic is no longer the shown one, so this message stays unread and is announced, unlike
  // "seen".
  await send(her, "missed")
  expect(his.getUnreadMessagesV2({ roomId: place.roomId })).toBe(1)
  expect(his.hasUnreadMessages([place.roomId, "another"])[0]).toHaveLength(1)
  await vi.waitFor(() => expect(show).toHaveBeenCalledOnce())
  expect(show.mock.calls[0]![0].payload.data.content?.message).toBe("missed")

  // An unfollowed topic drops out of the counts for its room, but asking for the topic itself
  // still gives its unread message.
  his.db.safeSave("Topic", { id: place.topicId, unfollowed: true })
  expect(his.getUnreadMessages({ roomId: place.roomId })[0]).toHaveLength(0)
  expect(his.hasUnreadMessages([place.roomId])[0]).toHaveLength(0)
  expect(his.getUnreadMessages(place)[0]).toHaveLength(1)
})

test("messages in muted rooms, muted topics and unfollowed topics cause no notification", async () => {
  const show = vi.spyOn(his, "showMessageNotification")
  const { roomId, topicId } = place
  // One setting at a time is switched on and then off again, so a missing notification can be
  // traced to that field alone.
  for (const [table, id, field] of [
    ["Room", roomId, "muted"],
    ["Topic", topicId, "muted"],
    ["Topic", topicId, "unfollowed"],
  ] as const) {
    his.db.safeSave(table, { id, [field]: true })
    await send(her, `${table} ${field}`)
    his.db.safeSave(table, { id, [field]: false })
  }
  // With every setting off again, this message has to be announced. It proves that notifications
  // work at all, and the exact list below shows that none of the three before it got through.
  await send(her, "Soup at six")
  await vi.waitFor(() => expect(show).toHaveBeenCalled())
  const shown = show.mock.calls.map(([{ payload }]) => payload.data.content?.message)
  expect(shown).toEqual(["Soup at six"])
})

test("a notification disappears once its message is read or deleted", async () => {
  const create = vi.spyOn(Notificator, "create")
  const remove = vi.spyOn(Notificator, "removeNotification")
  // The two are sent one after the other, so "first" is the older one. The reading below depends
  // on this order.
  const [first, second] = [await send(her, "first"), await send(her, "second")]
  await vi.waitFor(() => expect(create).toHaveBeenCalledTimes(2))
  expect(create.mock.calls[0]).toMatchObject([{ id: first.id, data: { data: place } }])
  expect(remove).not.toHaveBeenCalled()

  // With a `messageId`, reading stops at that message. The notification of the second one has to
  // stay, which the exact list of calls checks.
  his.readAllTopicMessages({ ...place, messageId: first.id })
  await vi.waitFor(() => expect(remove.mock.calls).toEqual([[first.id]]))
  await her.deleteMessages({ ids: [second.id] })
  await vi.waitFor(() => expect(remove.mock.calls).toEqual([[first.id], [second.id]]))
})

test("the service learns of each topic that was read in the view of the whole room", async () => {
  const { data: dinner } = await her.addTopic({ roomId: place.roomId, name: "Dinner" })
  // One message in each of two topics, so each topic has its own newest message to confirm.
  const sent = [await send(her, "Soup at six"), await send(her, "Or fish", { topicId: dinner.id })]
  await openChat(his)
  const confirm = vi.spyOn(his.socket!, "confirmMessage")
  // The default topic stands for the view of the whole room. One confirmation per topic is
  // expected, named by the uuid of its message.
  his.readAllTopicMessages({ ...place, topicId: DEFAULT_TOPIC_ID })
  // Read without waiting: the confirmations have to go out during the call itself.
  const named = confirm.mock.calls.map(([{ sourceId }]) => sourceId)
  expect(named).toEqual(sent.map(({ uuid }) => uuid))
})

test("what others write while a message waits to be sent stays unread, also at the service", async () => {
  // His message is dated a second back, so it counts as written before hers although it is sent
  // after it. Sending it must not mark hers as read.
  const written = new Date(Date.now() - 1000).toISOString()
  const times = { created: written, modified: written }
  const waiting = prepare(his, createMessage("Look at this video", times))
  const missed = await send(her, "Soup at six")
  await his.addMessage(waiting)
  await vi.waitFor(() => expect(stateOf(his, waiting.id)).toBe(MessageState.NEW))
  await his.syncMessages(place)
  await vi.waitFor(() => expect(his.messagesSynced).toBe(true))

  // As from another device, on which it may have been waiting, too.
  const { data: answer } = await his.http.createMessage(createMessage("And a photo"))
  await vi.waitFor(() => expect(stateOf(his, answer.id)).toBe(MessageState.NEW))
  expect(his.getUnreadMessages(place)[0]!.map(({ id }) => id)).toEqual([missed.id])
  // The service keeps its own record of what was read, and it could be wrong even if the local
  // list is right.
  const { data } = await his.http.getMessageById(missed.uuid!, place.roomId)
  expect(data.read).toBe(false)
})

test("the people in a previewed room don't learn who reads it", async () => {
  await send(her, "Look here")
  const confirm = vi.spyOn(his.socket!, "confirmMessage")
  his.db.save(
    "Message",
    [...his.getUnreadMessages(place)[0]!].map(({ id }) => ({ id, read: false })),
  )
  // With `isPeeked`, the messages still become read in his store, but `confirmMessage` isn't
  // called, so nothing is told to the service.
  his.db.save("Room", { id: place.roomId, isPeeked: true })
  his.readAllTopicMessages(place)
  expect(confirm).not.toHaveBeenCalled()
  expect(his.getUnreadMessages(place)[0]).toHaveLength(0)
})

test("without a websocket, changes are sent with requests and refusals are reported", async () => {
  // Only the getter is changed. `isConfirmedLive` returns false at once and her changes go by
  // request, while the real connection stays open and still brings her events.
  vi.spyOn(her.socket!, "connected", "get").mockReturnValue(false)
  const { id, uuid } = await send(her, "by request")
  // Without `times`, unlike in the other tests, and the faults are cleared further down.
  const refuse = (request: string) =>
    control("fault", people.ann, { request, status: 403, message: "No" })

  await refuse("POST /v1/rooms/*/messages")
  const refused = prepare(her, createMessage("refused"))
  await her.addMessage(refused)
  // The three kinds of change report a refusal differently: a new message is marked FAILED while
  // `addMessage` resolves, an edit rejects, and a deletion gives false.
  await vi.waitFor(() => expect(stateOf(her, refused.id)).toBe(MessageState.FAILED))

  await refuse("PUT /v1/rooms/*")
  const edit = { ...createMessage("edited"), id, uuid: uuid! }
  await expect(her.updateMessage(edit)).rejects.toThrow("403")
  // A refused edit is undone, so the text and the state are those from before.
  expect(her.db.getById("Message", id)).toMatchObject({
    state: "NEW",
    content: { message: "by request" },
  })
  await refuse("DELETE /v1/rooms/*")
  expect(await her.deleteMessages({ ids: [id] })).toBe(false)
  await control("clear-faults", people.ann)
  // `refused` never became a message at the service. Deleting it must still work and must not
  // spoil the result for the other one.
  expect(await her.deleteMessages({ ids: [id, refused.id] })).toBe(true)
  expect(stateOf(her, refused.id)).toBe(MessageState.REMOVED)
  await vi.waitFor(() => expect(stateOf(his, id)).toBe(MessageState.REMOVED))
})

test("without a websocket, an edit that got no answer is sent again", async () => {
  const message = await send(her, "Soup")
  // The fault is set before the connection is dropped, so that the attempts to open it again fail
  // and her session stays without a websocket.
  await control("fault", people.ann, { frame: "CONNECT", status: 503 })
  await control("drop", people.ann)
  await vi.waitFor(() => expect(her.reconnectCounter).toBe(3))
  // An error without an answer, in contrast to a refusal with status 403. The service may or may
  // not have the edit, so it is kept as PROCESSING and not undone, and the call doesn't reject.
  vi.spyOn(her.http, "updateMessage").mockRejectedValueOnce(new Error("Network Error"))
  const edit = { ...createMessage("Hot soup"), id: message.id, uuid: message.uuid! }
  await her.updateMessage(edit)
  expect(message.state).toBe("PROCESSING")
  // The next attempt to open the websocket has failed, too.
  her.onSocketDisconnect()
  // The mock rejects just once, so the attempt that follows the failed connection reaches the
  // service.
  await vi.waitFor(() => expect(message.state).toBe("EDITED"))
  await vi.waitFor(() => expect(textOf(his, message.id)).toBe("Hot soup"))
})

test("over a dead connection, changes only count if the service confirms them", async () => {
  const [edited, deleted] = [await send(her, "Soup"), await send(her, "Bread")]
  // Pinned only in her store, to see whether the pin survives a deletion that fails and goes with
  // one that succeeds.
  her.db.save("Topic", { id: place.topicId, pinnedMessage: deleted.uuid })
  const pin = () => her.db.getById("Topic", place.topicId)?.pinnedMessage
  const values = { type: "TEXT", paymentRule: "FREE", content: { message: "Hot soup" } } as const
  const edit = { ...place, id: edited.id, uuid: edited.uuid!, ...values }
  // The socket still counts as connected, but what is sent over it goes nowhere. As the requests
  // below fail, too, neither way brings an answer.
  vi.spyOn(her.socket!, "send").mockReturnValue()
  for (const request of ["updateMessage", "deleteMessages"] as const)
    vi.spyOn(her.http, request).mockRejectedValue(new Error("Network Error"))

  // Only these two functions are faked, so that the five seconds of `isConfirmedLive` can be
  // skipped.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  const attempts = [her.updateMessage(edit), her.deleteMessages({ ids: [deleted.id] })] as const
  // The edit shows at once, before anything is confirmed.
  expect(edited).toMatchObject({ state: "PROCESSING", content: { message: "Hot soup" } })
  // One timer for the edit and one for the deletion. If the clock were moved before both had been
  // started, the later one would never run out.
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(2))
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  // The edit resolves because it will be tried again. The deletion reports false and isn't tried
  // again.
  expect(await Promise.all(attempts)).toEqual([undefined, false])
  // The edit keeps waiting with its new text, while the deleted message and its pin are back as
  // they were.
  expect([edited.state, deleted.state, pin()]).toEqual(["PROCESSING", "NEW", deleted.uuid])
  expect(textOf(his, edited.id)).toBe("Soup")

  vi.restoreAllMocks()
  // The version of the service must not replace the edit.
  await her.syncMessage({ ...place, uuid: edited.uuid })
  // Opening the connection again is what makes her session send the waiting edit.
  await control("drop", people.ann)
  await vi.waitFor(() => expect(edited.state).toBe("EDITED"))
  expect(textOf(her, edited.id)).toBe("Hot soup")
  await vi.waitFor(() => expect(textOf(his, edited.id)).toBe("Hot soup"))
  expect(await her.deleteMessages({ ids: [deleted.id] })).toBe(true)
  // When a pinned message is really deleted, the pin is emptied with it.
  expect([deleted.state, pin()]).toEqual(["REMOVED", ""])
})

test("a message that is deleted while earlier ones are being sent isn't sent", async () => {
  vi.spyOn(her.socket!, "connected", "get").mockReturnValue(false)
  const request = "POST /v1/rooms/*/messages"
  // The first request is held for 300 ms, so the second message is still waiting its turn when it
  // is deleted.
  await control("fault", people.ann, { request, delay: 300, times: 1 })
  const [first, second, third] = ["one", "two", "three"].map((text) =>
    prepare(her, createMessage(text)),
  )
  for (const message of [first!, second!, third!]) her.addMessage(message)
  her.db.delete("Message", second!.id)
  // Messages go out in order. Once the third has arrived, the second would have arrived as well,
  // so its absence shows that it wasn't sent.
  await vi.waitFor(() => expect(stateOf(his, third!.id)).toBe(MessageState.NEW))
  expect([first!, second!].map(({ id }) => stateOf(his, id))).toEqual([MessageState.NEW, undefined])
})

test("unsent messages are deleted up to the one that is being sent", async () => {
  const states = [MessageState.FAILED, MessageState.PROCESSING, MessageState.SENDING]
  // Dated 0, 1 and 2 minutes after the epoch, which makes the failed message the oldest and the
  // one in SENDING the newest.
  const unsent = states.map((state, minute) => ({
    ...createMessage(state, { state, creatorId: "me" }),
    created: new Date(minute * 60_000).toISOString(),
  }))
  her.db.save("Message", unsent)
  expect(await her.deleteMessages({ ids: unsent.map(({ id }) => id) })).toBe(false)
  const now = unsent.map(({ id }) => stateOf(her, id))
  // False doesn't mean that nothing was done: the failed message is removed, and the other two
  // stay as they were.
  expect(now).toEqual([MessageState.REMOVED, MessageState.PROCESSING, MessageState.SENDING])
  // `deleteMessage` takes the row out of the store even in SENDING, where `deleteMessages` leaves
  // it alone.
  await her.deleteMessage({ id: unsent[2]!.id })
  expect(stateOf(her, unsent[2]!.id)).toBeUndefined()
})

test("the history of a large room is complete, and later only what changed is fetched", async () => {
  await control("history", people.ben, { rooms: 1, messages: 3000 })
  await his.syncRooms()
  const { id: roomId, topics } = his.db.getCollection("Room").filtered('name == "Room 1"').at(0)!
  // The spy lets the real requests through and only records their parameters and answers.
  const request = vi.spyOn(his.http, "getMessagesBySynced")
  // Synchronising one topic must not skip the messages of the others.
  const [messages, fetch] = his.getMessages({ roomId, topicId: topics[0] })
  const sizes: number[] = []
  messages!.addListener(({ length }) => sizes.push(length))
  await fetch!()
  // The fetch resolves while the rest of the history is still being loaded.
  expect(his.messagesSynced).toBe(false)
  await vi.waitFor(() => expect(his.messagesSynced).toBe(true))
  // First 15 messages, then six steps of 500 up to the 3000 that were asked for. The list grows
  // while loading, and a step that was skipped or stored twice would change these sizes.
  expect(sizes).toEqual([15, 500, 1000, 1500, 2000, 2500, 3000])

  // The list runs from the newest to the oldest, so `at(-1)` below is the oldest message of the
  // history.
  const newest = messages![0]!.id
  const message = { ...createMessage("new"), roomId, topicId: topics[0]! }
  await his.addMessage(message)
  await vi.waitFor(() => expect(messages![0]!.id).toBe(message.id))
  // An old message that was never read must not repeat everything since then.
  his.db.save("Message", { id: messages!.at(-1)!.id, read: false })
  await his.getMessages({ roomId })[1]!()
  const { data } = await request.mock.results[1]!.value
  // The newest one of the last answer is sent again.
  expect(data.map(({ id }: { id: string }) => id)).toEqual([newest, message.id])
  // Neither request names a topic, although the first list was limited to one.
  expect(request.mock.calls.map(([, params]) => params?.topicId)).toEqual([undefined, undefined])
})

/**
 * The callers get a promise that can be cancelled, so the two methods are put on the promise
 * itself.
 */
const answerNothing = () =>
  Object.assign(Promise.resolve({ status: 200, data: [] }), {
    cancel: noop,
    isCancelled: () => false,
  })

test("messages only count as synchronised once the chat that was opened last has its own", async () => {
  let answer = noop
  // The promise runs its function at once, so `answer` is set before anyone can call it, and the
  // test decides when the answer comes.
  const late = new Promise<{ data: never[] }>((resolve) => {
    answer = () => resolve({ data: [] })
  })
  // Started before the mock is set, so that the late answer is meant for the room that is opened
  // second.
  const first = his.syncMessages(place)
  vi.spyOn(his.http, "getMessagesBySynced").mockReturnValueOnce(late as never)
  his.syncMessages({ roomId: "another" })
  await first
  // Time for the first chat to finish and, if it were wrong, to set the flag for a chat that is
  // still waiting.
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(his.messagesSynced).toBe(false)
  answer()
  await vi.waitFor(() => expect(his.messagesSynced).toBe(true))
})

test("the first messages of a history don't count as unread before an answer from another device", async () => {
  // The uuid serves as the text as well, and the minute gives the order: "question" is older than
  // "answer".
  const receive = (uuid: string, minute: number) => {
    const created = new Date(minute * 60_000).toISOString()
    return createMessage(uuid, { uuid, created, creatorId: "1", state: MessageState.NEW })
  }
  const [question, answer] = [receive("question", 1), receive("answer", 2)]
  // Hands over the first messages before the request resolves, newest first. The newer one is read
  // and the older one isn't, so the older one has to be stored as read, too.
  vi.spyOn(his.http, "getMessagesBySynced").mockImplementationOnce((_, __, onFirst) => {
    onFirst!([
      { ...answer, read: true },
      { ...question, read: false },
    ] as never)
    return answerNothing()
  })
  await his.syncMessages(place)
  await vi.waitFor(() => expect(his.db.getById("Message", question.id)?.read).toBe(true))
})

test("messages that the service has left out by mistake come back", async () => {
  const { id } = await send(his, "Hello")
  // An empty answer leaves out a message that he has stored, which is then taken for removed. That
  // must not be final: the next synchronisation gets the real answer and brings it back.
  vi.spyOn(his.http, "getMessagesBySynced").mockReturnValueOnce(answerNothing())
  await his.syncMessages(place)
  await vi.waitFor(() => expect(stateOf(his, id)).toBe(MessageState.REMOVED))
  await his.syncMessages(place)
  await vi.waitFor(() => expect(stateOf(his, id)).toBe(MessageState.NEW))
})

test("comments are counted once, and kept apart from the messages of the room", async () => {
  const { uuid } = await send(her, "What do you think?")
  // A topic of type COMMENT belongs to the message that it has pinned, and the comments are
  // counted under the uuid of that message.
  const thread = { roomId: place.roomId, name: "Comments", pinnedMessage: uuid }
  const { data: topic } = await her.http.createTopic({ ...thread, type: "COMMENT" })
  const count = () => his.getCommentsCountPerMessage(uuid)[0]?.count
  const first = await send(his, "Fine", { topicId: topic.id })
  const second = await send(her, "Great", { topicId: topic.id })
  await vi.waitFor(() => expect(count()).toBe(2))
  // Both comments are newer but lie in another topic, so the question is still the last message
  // here.
  expect(her.getLastUserMessages(place)[0]![0]!.content?.message).toBe("What do you think?")

  await his.deleteMessage({ id: first.id })
  await vi.waitFor(() => expect(count()).toBe(1))
  // The count from the service has to agree with the one kept from events, and must not be added
  // to it.
  await his.syncCommentsCount({ roomId: place.roomId })
  expect(count()).toBe(1)
  // Her copies are thrown away, so that "Great" can only come back through the fetch for comments.
  her.db.deleteObject(her.db.getCollection("Message").filtered("topicId == $0", topic.id))
  await her.getMessages({ ...place, topicId: topic.id, isCommentsSync: true })[1]!()
  await vi.waitFor(() => expect(listed(her, { topicId: topic.id })).toContain("Great"))

  const move = { newRoomId: place.roomId, newTopicId: place.topicId, oldTopicId: topic.id }
  // Moved by a plain request, so his count can fall only because of the events: two comments, less
  // one deleted and one moved, leave none.
  await her.http.moveMessages({ ...move, messageUuids: [second.uuid!] })
  await vi.waitFor(() => expect(count()).toBe(0))
})

test.each(["getCommentsCount", "getTopicById"] as const)(
  "the open chat shows how many comments there are, even if %s is answered late",
  async (request) => {
    const { uuid } = await send(her, "What do you think?")
    const thread = { roomId: place.roomId, name: "Comments", pinnedMessage: uuid }
    const { data: topic } = await her.http.createTopic({ ...thread, type: "COMMENT" })
    const comment = (text: string) => send(her, text, { topicId: topic.id })
    await comment("Fine")
    const count = () => his.getCommentsCountPerMessage(uuid)[0]?.count
    await vi.waitFor(() => expect(count()).toBe(1))
    const [counts, topics] = [his.db.getCollection("CommentsCount"), his.db.getCollection("Topic")]
    // He has to ask for both the count and the topic again, so either request can be the one that
    // is late.
    his.db.deleteObject(counts)
    his.db.deleteObject(topics.filtered("id == $0", topic.id))
    his.setShownChat({ ...place, isCommentsMode: false })

    let answer = noop
    const late = new Promise<void>((resolve) => {
      answer = resolve
    })
    const ask = his.http[request] as (...values: unknown[]) => Promise<unknown>
    // The real request is made at once and only its reply is held back. The reply therefore
    // describes the time before the two new comments.
    vi.spyOn(his.http, request).mockImplementationOnce((async (...values: unknown[]) => {
      const reply = await ask(...values)
      await late
      return reply
    }) as never)
    const counting = his.syncCommentsCount({ roomId: place.roomId })
    for (const text of ["Great", "Tasty"]) await comment(text)
    // The mock works once, so this second synchronisation isn't held up and finishes before the
    // first one.
    if (request === "getTopicById") await his.syncCommentsCount({ roomId: place.roomId })
    answer()
    await counting
    await vi.waitFor(() => expect(count()).toBe(3))
    // A late reply could still replace the count or add to it after it has reached 3, which is one
    // comment from before and two new ones. So it is checked again.
    await new Promise((resolve) => setTimeout(resolve, 300))
    expect(count()).toBe(3)
  },
)

test("the copy of a photo is deleted with its message, but not with one that forwards it", async () => {
  const url = `${location.origin}/files/${generateId()}.jpg`
  // Both messages point to the same url, the second as if it forwarded the first.
  const photo = { type: "ATTACHMENT", content: { message: "", attachments: [{ url }] } }
  const [first, second] = [await send(her, "", photo), await send(her, "", photo)]
  const path = `${mediaDirectory}/1_soup.jpg`
  await writeFile(path, new Blob(["x"]))
  // Only his store knows of the downloaded copy, and it is listed under the first message.
  his.db.save("Attachment", { url, path, messageId: first.id })
  const [files] = his.getMessagesWithFiles(place)
  expect(files).toHaveLength(2)

  await her.deleteMessage(second)
  await vi.waitFor(() => expect(files).toHaveLength(1))
  // The first message still shows the photo, so the file has to survive.
  expect(await fileExists(path)).toBe(true)
  await her.deleteMessage(first)
  await vi.waitFor(() => expect(files).toHaveLength(0))
  // Now no message uses the url. The file and the record of it both have to go.
  await vi.waitFor(async () => expect(await fileExists(path)).toBe(false))
  expect(his.getAttachment({ url })[0]).toBeUndefined()
})

test("refusals and payments are assigned to their messages", async () => {
  const { uuid } = await send(her, "Buy me a coffee")
  // Two messages wait at the same time, so a refusal can be matched only by its `requestId`, which
  // is the id of the message.
  const waiting = { state: MessageState.PROCESSING, creatorId: "me" }
  const refused = [createMessage("one", waiting), createMessage("two", waiting)] as const
  her.db.save("Message", refused)
  const receipt = { event: EventType.STATUS, contentType: EventContentType.RECEIPT }
  const refuse = (requestId: string, message: string) =>
    her.checkMessageErrorFromEvent({ message }, { ...receipt, requestId })
  refuse(refused[0].id, "You can't write here")
  refuse(refused[1].id, "Comments are disabled")
  const failures = refused.map(({ id }) => her.db.getById("Message", id)!)
  expect(failures.map(({ state, failure }) => [state, failure])).toEqual([
    ["FAILED", "You can't write here"],
    ["FAILED", "Comments are disabled"],
  ])

  const paid = { messageUuid: uuid!, totalAmount: 0, totalUsd: 7, totalElements: 2 }
  await her.updateMessagePaymentStatisticFromEvent([{ ...paid, isGotGift: true }])
  // The amount is taken from `totalUsd` (7) and not from `totalAmount` (0). The event names no
  // room, so `roomId` has to come from the message with this uuid.
  const expected = { paymentAmount: 7, paymentCount: 2, isDonated: true, roomId: place.roomId }
  expect(her.getMessageStatistic({ uuid })[0]).toMatchObject(expected)
})

test("the feed is fetched once an hour", async () => {
  const [posts, fetch] = her.getFeedPosts()
  const { data } = await fetch!()
  expect(data.length).toBeGreaterThan(0)
  expect(posts).toHaveLength(data.length)
  expect(her.getMessage({ id: posts[0]!.id })[0]?.uuid).toBe(posts[0]!.uuid)
  // Just the list and no function to fetch: the feed has been loaded a moment ago, and even
  // `force` doesn't allow another request so soon.
  expect(her.getFeedPosts({ force: true })).toHaveLength(1)
  her.removeFeedPost(posts[0]!.uuid)
  // `posts` is live, so the list from the start shrinks without being asked for again.
  expect(posts).toHaveLength(data.length - 1)
  her.removeAllFeedPosts()
  expect(posts).toHaveLength(0)
})

test("a draft is stored, but neither listed nor found by a search", async () => {
  const draft = { ...createMessage("half a"), state: MessageState.DRAFT }
  await her.addRoomMessage(draft)
  expect(her.getDraftMessages(place)[0]!.map(({ content }) => content?.message)).toEqual(["half a"])
  expect(listed(her)).not.toContain("half a")
  // The searched word is in the draft's text, so only its state can keep it out.
  expect(her.searchMessages({ searchValue: "half" })[0]).toHaveLength(0)
})
