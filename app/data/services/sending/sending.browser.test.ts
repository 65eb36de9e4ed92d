/*
 * Checks how messages are sent, corrected and deleted, by running two client sessions against a
 * local service and reading what both have stored afterwards. `control` makes the service refuse,
 * delay or drop something, spies lose single calls or answers, and a mocked `navigator.onLine`
 * takes the network away. Delivery goes on after a call has resolved, so results that arrive later
 * are polled with `vi.waitFor`. Tests that cut connections or sign out take a meeting of their own
 * from `meet`; the others share one.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest"
import {
  AttachmentState,
  AttachmentType,
  generateId,
  MessageState,
  MessageType,
  PaymentRule,
} from "@/foundation"
import { HttpError, type HttpResponse } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import { control } from "@/testing/localService"
import { meet, whenSynced } from "../testSession"
import { findDrafts } from "./drafts"
import { failMessage } from "./failMessage"
import { sendUntold } from "./sendUntold"
import type { OutgoingMessage } from "./types"

/**
 * Its databases keep the messages of all tests that use it. An assertion about the whole room
 * would therefore also see messages of earlier tests, so look rows up by their generated ids.
 */
let meeting: Awaited<ReturnType<typeof meet>>
beforeAll(async () => {
  meeting = await meet()
})
afterEach(() => {
  // The shared session and `navigator` outlive a test, so a spy left on them would change the next
  // one. Fake timers are not undone here: a test that installs them has to call `vi.useRealTimers`
  // itself.
  vi.restoreAllMocks()
})

/**
 * Places a message in the shared meeting, which exists only after `beforeAll`, so call this inside
 * a test. `fields` come last and win; that is how a test with its own meeting passes other ids, or
 * keeps the id to write the same message again.
 */
const write = (text: string, fields: Partial<OutgoingMessage> = {}) => ({
  id: generateId(),
  roomId: meeting.roomId,
  topicId: meeting.topicId,
  type: MessageType.TEXT,
  paymentRule: PaymentRule.FREE,
  content: { message: text },
  ...fields,
})

const photo = {
  url: "https://pelno.example/soup.jpg",
  type: AttachmentType.MEDIA,
  state: AttachmentState.DRAFT,
}

test("a new topic is created once, whatever happens to the requests", async () => {
  const { ann, hers, his, roomId } = await meet()
  const topicId = hers.getTopicsByRoom({ roomId })[0]![0]!.id
  const request = "POST /v1/rooms/*/topics"
  // The first answer is lost. Meanwhile, Ben creates the topic of the third message.
  await control("fault", ann, { request, isCarriedOut: true, drop: true, times: 1 })
  // Two of the names differ only in case and must end in one topic. The first request creates it
  // although its answer is dropped, so the repeated request meets a topic that already exists.
  // With "cake", three messages make two topics.
  const messages = ["news", "News", "cake"].map((newTopicName) =>
    write(`#${newTopicName}`, { roomId, topicId, newTopicName }),
  )
  await his.http.createTopic({ roomId, name: "cake" })
  await Promise.all(messages.map((message) => hers.addRoomMessage(message)))
  const read = ({ id }: { id: string }) => hers.db.getById("Message", id)!
  await vi.waitFor(
    () => expect(messages.map((one) => read(one).state)).toEqual(["NEW", "NEW", "NEW"]),
    10_000,
  )
  const named = messages.map((one) => hers.db.getById("Topic", read(one).topicId!)?.name)
  expect(named).toEqual(["news", "news", "cake"])
  // Asks the service rather than the local database, because a topic created twice by a repeated
  // request would show up here as a third entry.
  const { data: topics = [] } = await his.http.getTopics(roomId)
  expect(topics.filter(({ name }) => name === "news" || name === "cake")).toHaveLength(2)
})

test("a message that can't be sent says why, and stays visible if its topic was deleted", async () => {
  const { ann, hers, his, roomId, topicId } = await meet()
  const { data: art } = await his.http.createTopic({ roomId, name: "art" })
  // Her client must know the topic before it is deleted. Otherwise the later message would go to
  // an unknown topic and not to one that has disappeared.
  await vi.waitFor(() => expect(hers.getTopic({ id: art.id })[0]).toBeDefined())
  const inArt = write("Look", { roomId, topicId: art.id })
  const long = write("a".repeat(10_001), { roomId, topicId })
  const unwelcome = write("#new", { roomId, topicId, newTopicName: "new" })
  const failureOf = ({ id }: { id: string }) => {
    const { state, failure, topicId } = hers.db.getById("Message", id)!
    return { state, failure, topicId }
  }
  await control("fault", ann, { request: "POST /v1/rooms/*/topics", status: 403, message: "No" })
  // The failures are read right after this without polling, so `addRoomMessage` must not resolve
  // before a refusal has been stored.
  await Promise.all([long, unwelcome].map((message) => hers.addRoomMessage(message)))
  // The `topicId` is part of the expectation. A refused new topic leaves its message where it was
  // written, and the message for the deleted topic has to move from there to this one, where it
  // can still be seen.
  const failed = { state: MessageState.FAILED, topicId }
  expect(failureOf(long)).toEqual({ ...failed, failure: "TEXT_TOO_LONG" })
  expect(failureOf(unwelcome)).toEqual({ ...failed, failure: "No" })

  // The client doesn't know yet that the topic was deleted.
  await control("fault", ann, { frame: "CONNECT", status: 503 })
  // The fault for CONNECT has to be in place before the drop. Otherwise the client could connect
  // again at once and hear of the deletion before it sends the message.
  await control("drop", ann, {})
  await vi.waitFor(() => expect(hers.socket?.connected).toBe(false))
  await his.http.deleteTopic({ roomId, topicId: art.id })
  await hers.addRoomMessage(inArt)
  await vi.waitFor(
    () => expect(failureOf(inArt)).toEqual({ ...failed, failure: "TOPIC_DELETED" }),
    5000,
  )
})

test("a message without a room is refused, and a draft is only stored", async () => {
  const { hers } = meeting
  const send = vi.spyOn(hers, "addMessage")
  await expect(hers.addRoomMessage(write("Soup", { roomId: "" }))).rejects.toThrow(
    "roomId is required",
  )
  const draft = write("Soup", { state: MessageState.DRAFT })
  await hers.addRoomMessage(draft)
  expect(hers.db.getById("Message", draft.id)?.state).toBe(MessageState.DRAFT)
  // A draft isn't on its way, so there is no sending that could fail, and the call reports that
  // with false.
  expect(hers.safeFailMessage(draft.id)).toBe(false)
  expect(send).not.toHaveBeenCalled()
})

test("a message replaces its draft completely", async () => {
  const { hers, ann, roomId } = meeting
  const original = { id: "1", uuid: "u", roomId }
  const content = { message: "Soup, Ann?", original }
  // Fills the fields that the later message doesn't mention, a quoted original and a list of
  // mentions, so that leftovers can be noticed at the end.
  const draft = write("", { state: MessageState.DRAFT, content, mentions: [String(ann.id)] })
  await hers.addRoomMessage(draft)
  const post = write("Soup", { id: draft.id, paymentRule: PaymentRule.SUBSCRIPTION })
  await hers.addRoomMessage({ ...post, state: MessageState.SENDING })
  // This is a live object: the saves below show through it, which is why the polling can read
  // `stored.state` without fetching the row again.
  const stored = hers.db.getById("Message", draft.id)!
  expect(stored.paymentRule).toBe(PaymentRule.SUBSCRIPTION)
  await hers.addRoomMessage(post)
  await vi.waitFor(() => expect(stored.state).toBe(MessageState.NEW))
  // The sent message names neither mentions nor an original. If its fields were merged into the
  // draft, the draft's values would still be here, so the empty list and the null show that the
  // row was replaced.
  expect(stored).toMatchObject({ mentions: [], originalId: null, content: { message: "Soup" } })
})

test("a message on its way stays below one that was written before it", async () => {
  const { hers } = meeting
  const [first, second] = [write("first"), write("second")]
  const timeOf = ({ id }: { id: string }) => Number(hers.db.getById("Message", id)?.created)
  await hers.addRoomMessage({ ...first, state: MessageState.SENDING })
  await hers.addRoomMessage({ ...second, state: MessageState.SENDING })
  // The second one is still stored only on this device.
  await hers.addRoomMessage(first)
  await vi.waitFor(() => expect(hers.db.getById("Message", first.id)?.state).toBe(MessageState.NEW))
  // The second message was written before the first one was sent, so the time that the service
  // gives to the first can be the later one. The client then has to move the waiting message
  // behind it, or the two would change places.
  expect(timeOf(second)).toBeGreaterThan(timeOf(first))
})

test("a message on its way stays below the notice about its new topic", async () => {
  const { hers, roomId } = meeting
  // Five seconds back, so that the notice about the topic is newer than the message. The order
  // expected at the end only comes about if the client moves the waiting message.
  const created = new Date(Date.now() - 5000).toISOString()
  const message = write("Who bakes? #pies", { created, state: MessageState.SENDING })
  await hers.addRoomMessage(message)
  const { data: topic } = await hers.http.createTopic({ roomId, name: "pies" })
  const notices = hers.db.getCollection("Message").filtered("topicId == $0", topic.id)
  await vi.waitFor(() => expect(notices).toHaveLength(1))
  expect(hers.db.getById("Message", message.id)!.created > notices[0]!.created).toBe(true)
})

test.each([-1, 1])(
  "a new message is the last one in its room, even if the clock is %d hours off",
  async (hours) => {
    const { hers, roomId, topicId } = meeting
    const time = Date.now()
    // Only `Date` is replaced. Timeouts keep running in real time, so that requests and the
    // connection work as usual while the client reads a wrong clock.
    vi.useFakeTimers({ toFake: ["Date"], now: time + hours * 3_600_000 })
    await hers.syncRooms()
    const { id } = write("Soup")
    // As a failed message it stays on this device, so its time comes from the client's own
    // correction of the clock and not from the service.
    await hers.addRoomMessage(write("Soup", { id, state: MessageState.FAILED }))
    hers.resolveMessagesSync()
    hers.switchToTopic({ id: topicId, roomId })
    vi.useRealTimers()
    const { created } = hers.db.getById("Message", id)!
    expect(created > hers.db.getById("Room", roomId)!.lastMessage!.created).toBe(true)
    // Compares with the real clock again. Uncorrected, a clock one hour ahead would put the
    // message 3,600,000 ms into the future, far beyond the 2000 ms allowed. A clock one hour
    // behind would already fail the comparison with the last message.
    expect(created.getTime()).toBeLessThan(Date.now() + 2000)
    // The next synchronisation must include all later changes.
    const missed = () => time - hers.db.getById("Topic", topicId)!.synced.getTime()
    // `synced` must lie before the start of the test, but by less than a minute. Uncorrected, a
    // clock one hour ahead would give about -3,600,000 and leave out changes, and one hour behind
    // would give about 3,600,000.
    await vi.waitFor(() => expect(missed()).toBeLessThan(60_000))
    expect(missed()).toBeGreaterThan(0)
  },
)

test("a message that is deleted before it is sent stays deleted", async () => {
  const { hers } = meeting
  const send = vi.spyOn(hers, "addMessage")
  const [marked, gone] = [write("Soup"), write("Soup")]
  // Not awaited, because the deletions below have to happen while both messages are still being
  // sent.
  const sending = [marked, gone].map((message) => hers.addRoomMessage(message))
  await hers.deleteMessages({ ids: [marked.id] })
  await hers.deleteMessage(gone)
  await Promise.all(sending)
  // A failure that is reported late must not bring a message back, whether its row is only marked
  // as removed or has disappeared from the database.
  for (const { id } of [marked, gone]) expect(failMessage(hers.db, id, "No")).toBe(false)
  expect(hers.db.getById("Message", marked.id)?.state).toBe(MessageState.REMOVED)
  expect(hers.db.getById("Message", gone.id)).toBeUndefined()
  expect(send).not.toHaveBeenCalled()
})

test("waiting messages are sent in order, and refused ones don't block the others", async () => {
  const { ann, hers, his, roomId, topicId } = await meet()
  await control("fault", ann, { frame: "CONNECT", status: 503 })
  const online = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false)
  dispatchEvent(new Event("offline"))
  const messages = ["refused", "one", "deleted", "two", "three"].map((text) =>
    write(text, { roomId, topicId }),
  )
  for (const message of messages) await hers.addRoomMessage(message)
  const stateOf = (at: number) => hers.db.getById("Message", messages[at]!.id)?.state
  expect(messages.map((_, at) => stateOf(at))).toEqual(messages.map(() => MessageState.SENDING))
  await hers.deleteMessage(messages[2]!)
  // Writing a waiting message again under the same id changes its text but not its place: it is
  // still expected between "one" and "three".
  await hers.addRoomMessage({ ...messages[3]!, content: { message: "two and a half" } })

  const request = "POST /v1/rooms/*/messages"
  await control("fault", ann, { request, status: 403, times: 1 })
  // The second one reaches the service, but its answer is lost.
  const post = hers.http.createMessage
  // The calls are counted: the first is "refused", which gets the 403, and the second is "one",
  // whose answer is lost. Later calls, beginning with the repetition of "one", reach the service
  // normally. The deleted message must not make a call, or the count would shift.
  vi.spyOn(hers.http, "createMessage")
    .mockImplementationOnce(post)
    .mockImplementationOnce((message) => {
      const reply = post(message)
      const lost = reply.then(() => Promise.reject(new HttpError("Network Error")))
      // The client's requests are promises with `cancel` and `isCancelled`. `then` returns a plain
      // promise, so both are copied onto the replacement.
      return Object.assign(lost, { cancel: reply.cancel, isCancelled: reply.isCancelled })
    })
  online.mockRestore()
  dispatchEvent(new Event("online"))
  await vi.waitFor(() => expect(stateOf(4)).toBe(MessageState.NEW), 5000)
  expect(stateOf(0)).toBe(MessageState.FAILED)
  const { data } = await his.http.getMessagesBySynced(roomId)
  const texts = data
    .filter(({ creatorId }) => creatorId === String(ann.id))
    .flatMap(({ content }) => content?.message ?? [])
  // The service lists the newest message first, hence the reversal. "one" was sent twice under the
  // same id and must appear once.
  expect(texts.reverse()).toEqual(["one", "two and a half", "three"])
})

/** Ann's message reaches the service, but its answer is lost, and so is her network. */
const loseAnswer = async () => {
  const meeting = await meet()
  const { ann, hers, his, roomId, topicId } = meeting
  // Keeps the websocket closed after the drop, so that the message has to go by a REST request,
  // whose answer can be lost.
  vi.spyOn(hers.socket!, "open").mockReturnValue()
  await control("drop", ann, {})
  await vi.waitFor(() => expect(hers.socket?.connected).toBe(false))
  const online = vi.spyOn(navigator, "onLine", "get")
  const post = hers.http.createMessage
  vi.spyOn(hers.http, "createMessage").mockImplementationOnce((message) => {
    const reply = post(message)
    // Goes offline before the error is thrown. In the other order the client could repeat the
    // request at once and get the answer that is meant to stay lost.
    const lost = reply.then(() => {
      online.mockReturnValue(false)
      dispatchEvent(new Event("offline"))
      throw new HttpError("Network Error")
    })
    return Object.assign(lost, { cancel: reply.cancel, isCancelled: reply.isCancelled })
  })
  const message = write("Dinner at six", { roomId, topicId })
  await hers.addRoomMessage(message)
  const read = (api = hers) => api.db.getById("Message", message.id)
  // The starting point for the tests below: the other member already has the message, while its
  // author's client still takes it for unsent.
  await vi.waitFor(() => expect([read(his)?.state, read()?.state]).toEqual(["NEW", "SENDING"]))
  return { ...meeting, message, read, online }
}

test("a deleted message stays deleted for everybody, even if it had reached the service", async () => {
  const { ann, hers, his, message, read, online } = await loseAnswer()
  expect(await hers.deleteMessages({ ids: [message.id] })).toBe(true)
  // While deletions get a 503, the client must remember this one. The synchronisation gives the
  // row its uuid without reviving it, the session ends, and only the next start can tell the
  // service.
  await control("fault", ann, { request: "DELETE *", status: 503 })
  await hers.syncRooms()
  expect(read()).toMatchObject({ state: MessageState.REMOVED, uuid: read(his)?.uuid })
  await hers.destroySession(false)
  await control("clear-faults", ann)
  expect(read(his)?.state).toBe(MessageState.NEW)

  online.mockRestore()
  await hers.initSession({ token: ann.token })
  await vi.waitFor(() => expect(read(his)?.state).toBe(MessageState.REMOVED), 10_000)
  expect(read()?.state).toBe(MessageState.REMOVED)
})

test("a deleted message that had reached the service comes back if the service refuses", async () => {
  const { ann, hers, message, read } = await loseAnswer()
  // Unlike the 503 above, a 403 is a final answer. The client gives the deletion up and fetches
  // the message again, instead of hiding something that the others still see.
  await control("fault", ann, { request: "DELETE *", status: 403, message: "Somebody has paid" })
  expect(await hers.deleteMessages({ ids: [message.id] })).toBe(true)
  await hers.syncRooms()
  await vi.waitFor(() => expect(read()?.state).toBe(MessageState.NEW))
})

test.each(["the next try", "a synchronisation", "the next start"])(
  "a correction stays if %s brings the earlier text, whose answer was lost",
  async (way) => {
    const { ann, hers, his, message, read, online } = await loseAnswer()
    await hers.addRoomMessage({ ...message, content: { message: "Dinner at seven" } })

    // Only `navigator.onLine` says that the network is gone; requests still get through. So the
    // earlier text arrives here while the correction is waiting, and must not replace it.
    if (way === "a synchronisation") await hers.syncRooms()
    if (way === "the next start") await hers.destroySession(false)
    online.mockRestore()
    if (way === "the next start") await hers.initSession({ token: ann.token })
    else dispatchEvent(new Event("online"))
    await vi.waitFor(() => {
      for (const api of [hers, his])
        expect(read(api)).toMatchObject({
          state: MessageState.EDITED,
          content: { message: "Dinner at seven" },
        })
    }, 10_000)
  },
)

test("corrections that are made while a message is being prepared are sent", async () => {
  const { hers, his } = meeting
  const [early, late] = ["Soup", "Hot soup"].map((text) => ({
    message: text,
    attachments: [photo],
  }))
  const type = MessageType.ATTACHMENT
  const post = write("", { type, paymentRule: PaymentRule.PAID, viewCost: 2, content: early })
  const mentions = [his.currentUser!.id]
  const attachments = [{ ...photo, state: AttachmentState.UPLOADED }]
  vi.spyOn(hers, "handleAttachments").mockResolvedValue({
    attachments,
    isFailed: false,
    preview: photo,
  })
  // Corrects the message in the middle of its own preparation. The inner call must neither start a
  // second sending nor be overwritten when the outer one continues with the text it began with.
  vi.spyOn(hers, "updatePaidContent").mockImplementation(async () => {
    await hers.addRoomMessage({ ...post, content: late, mentions })
    return "https://pelno.example/blurred.jpg"
  })
  const send = vi.spyOn(hers, "addMessage").mockResolvedValue()
  await hers.addRoomMessage(post)
  // `toMatchObject` also compares the length of the list, so this proves a single call, which
  // carries the late text and mentions.
  expect(send.mock.calls).toMatchObject([[{ content: { message: "Hot soup" }, mentions }]])
  // The stored content joins both sources: the text of the correction and the blurred picture from
  // the preparation that began before it.
  expect(hers.db.getById("Message", post.id)?.content).toMatchObject({
    message: "Hot soup",
    blurUrl: "https://pelno.example/blurred.jpg",
  })
})

test("a message that is corrected while the service refuses it has failed", async () => {
  const { ann, hers, roomId, topicId } = await meet()
  vi.spyOn(hers.socket!, "connected", "get").mockReturnValue(false)
  await control("fault", ann, { request: "POST /v1/rooms/*/messages", status: 403, message: "No" })
  const message = write("Soup", { roomId, topicId })
  const post = hers.http.createMessage
  vi.spyOn(hers.http, "createMessage").mockImplementationOnce((sent) => {
    // Not awaited: the correction runs while the request with the old text is under way. The
    // refusal must still count afterwards, or the corrected message would wait forever without a
    // request.
    hers.addRoomMessage({ ...message, content: { message: "Hot soup" } })
    return post(sent)
  })
  await hers.addRoomMessage(message)
  const read = () => hers.db.getById("Message", message.id)!
  await vi.waitFor(() => expect([read().state, read().failure]).toEqual(["FAILED", "No"]), 5000)
  expect(read().content?.message).toBe("Hot soup")
})

test("a message that is corrected while it waits for its turn is sent", async () => {
  const { hers, his, roomId, topicId } = await meet()
  vi.spyOn(hers.socket!, "connected", "get").mockReturnValue(false)
  const message = write("Soup", { roomId, topicId })
  const read = (api = hers) => api.db.getById("Message", message.id)
  // Holds the turn under the name that `sendByRequest` uses for this topic. The message is then
  // already PROCESSING, but its request can't start before this callback ends, which leaves room
  // for the correction.
  await inTurn(`post ${topicId}`, async () => {
    hers.addRoomMessage(message)
    await vi.waitFor(() => expect(read()?.state).toBe(MessageState.PROCESSING))
    await hers.addRoomMessage({ ...message, content: { message: "Hot soup" } })
  })
  await vi.waitFor(() => expect(read(his)?.content?.message).toBe("Hot soup"), 5000)
})

test("messages without an answer are sent again before those written later", async () => {
  const { ann, hers, his, roomId, topicId } = await meet()
  const [first, second] = ["first", "second"].map((text) => write(text, { roomId, topicId }))
  // Swallows the first message: the client believes it sent, the service never gets it, and it
  // stays PROCESSING without an answer.
  vi.spyOn(hers.socket!, "addMessage").mockReturnValueOnce()
  await hers.addRoomMessage(first!)
  // The websocket doesn't open again in time.
  vi.spyOn(hers.socket!, "open").mockReturnValue()
  await control("drop", ann, {})
  await vi.waitFor(() => expect(hers.socket?.connected).toBe(false))
  await hers.addRoomMessage(second!)
  // A uuid shows that the service has stored the message, so this waits for both before their
  // order is compared.
  const isStored = ({ id }: { id: string }) => Boolean(hers.db.getById("Message", id)?.uuid)
  await vi.waitFor(() => expect([first!, second!].every(isStored)).toBe(true), 5000)
  const { data } = await his.http.getMessagesBySynced(roomId)
  const texts = data
    .filter(({ creatorId }) => creatorId === String(ann.id))
    .flatMap(({ content }) => content?.message ?? [])
  expect(texts.reverse()).toEqual(["first", "second"])
})

test("waiting messages are sent at the next start, unless they are older than a day", async () => {
  const { ann, hers, his, roomId, topicId } = await meet()
  const now = Date.now()
  const [old, left, waiting] = [30, 2, 1].map((hours) => {
    const time = new Date(now - hours * 3_600_000)
    // The message from two hours ago looks as if the last session had ended while it waited for
    // its answer. The other two had not been sent yet.
    const state = hours === 2 ? MessageState.PROCESSING : MessageState.SENDING
    return write(`${hours} hours`, { roomId, topicId, state, created: time, modified: time })
  })
  const creatorId = String(ann.id)
  // Saves the rows directly, because `addRoomMessage` would start sending them in this session.
  // They should wait for the next start.
  hers.db.save(
    "Message",
    [old!, left!, waiting!].map((message) => ({ ...message, creatorId })),
  )
  await hers.destroySession(false)
  await hers.initSession({ token: ann.token })
  await vi.waitFor(() => {
    const states = [old, left, waiting].map((one) => hers.db.getById("Message", one!.id)?.state)
    // Thirty hours are more than a day, so that message fails instead of surprising the others.
    // Those of two hours and one hour are sent.
    expect(states).toEqual([MessageState.FAILED, MessageState.NEW, MessageState.NEW])
  })
  await vi.waitFor(() => {
    const times = [left, waiting].map((one) => his.db.getById("Message", one!.id)!.created)
    expect(times[0]! < times[1]!).toBe(true)
  })
})

test.each([
  ["one connection is repeated", 1, MessageState.NEW],
  ["two connections has failed", 2, MessageState.FAILED],
])("a message without an answer over %s", async (_, times, expected) => {
  const { hers, his, roomId, topicId } = await meet()
  const send = vi.spyOn(hers.socket!, "addMessage")
  // Each `mockReturnValueOnce` loses one sending. With 1, the repetition after the reconnection
  // gets through; with 2, it is lost as well and the message must fail.
  for (let time = 0; time < times; time += 1) send.mockReturnValueOnce()
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  const message = write("Soup", { roomId, topicId })
  const sending = hers.addRoomMessage(message)
  await vi.advanceTimersByTimeAsync(200)
  await sending
  // This is `TIME_TO_ECHO`: the timer in `sendLive` finds the message still PROCESSING and opens
  // the connection again, which causes the second call of `addMessage`.
  await vi.advanceTimersByTimeAsync(10_000)
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2))
  // This event comes after the answer to the heartbeat. Without that, the client would connect again.
  const { data } = await his.http.createMessage(write("Salad", { roomId, topicId }))
  await vi.waitFor(() => expect(hers.db.getById("Message", data.id)).toBeDefined())
  if (times > 1) await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  await vi.waitFor(() => expect(hers.db.getById("Message", message.id)?.state).toBe(expected))
})

test.each([
  ["an edit", "PUT /v1/rooms/*/messages/*"],
  ["a message for a new topic", "POST /v1/rooms/*/topics"],
])("%s arrives, even if a request gets no answer", async (what, request) => {
  const { ann, hers, his, roomId, topicId } = await meet()
  const message = write("Soup", { roomId, topicId })
  const read = (api = his) => api.db.getById("Message", message.id)
  const isEdit = what === "an edit"
  if (isEdit) await hers.addRoomMessage(message)
  // For the edit, this waits until the other member has the message. For the new topic nothing has
  // been sent yet, so `read()` is undefined and the condition holds at once.
  await vi.waitFor(() => expect(Boolean(read()?.uuid)).toBe(isEdit))
  vi.spyOn(hers.socket!, "connected", "get").mockReturnValue(false)
  await control("fault", ann, { request, delay: 10_000, times: 1 })
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  const content = { message: "Hot soup" }
  if (isEdit) hers.updateMessage({ ...message, uuid: read()!.uuid!, content })
  else hers.addRoomMessage({ ...message, newTopicName: "soups", content })
  const hasArrived = () => read()?.content?.message === "Hot soup"
  // Lets up to 600 seconds pass for the client's timers, while the service delays its answer in
  // real time. The client thus gives up waiting and tries again. The real animation frame in each
  // round gives network events a chance to come in.
  for (let second = 0; second < 600 && !hasArrived(); second += 1) {
    await vi.advanceTimersByTimeAsync(1000)
    await new Promise(requestAnimationFrame)
  }
  vi.useRealTimers()
  expect(hasArrived()).toBe(true)
})

test("if a message is corrected several times on a slow connection, the last text stays", async () => {
  const { ann, hers, his, roomId, topicId } = await meet()
  const message = write("Soup", { roomId, topicId })
  const read = (api = hers) => api.db.getById("Message", message.id)
  await hers.addRoomMessage(message)
  await vi.waitFor(() => expect(read()?.uuid).toBeTruthy())
  vi.spyOn(hers.socket!, "connected", "get").mockReturnValue(false)
  await control("fault", ann, { request: "PUT /v1/rooms/*", delay: 300 })
  const send = vi.spyOn(hers.http, "updateMessage")
  const edit = (text: string) =>
    hers.updateMessage({ ...message, uuid: read()!.uuid!, content: { message: text } })
  const first = edit("Hot soup")
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce())
  await Promise.all([first, edit("Cold soup"), edit("Cold soup at six")])
  const sent = send.mock.calls.map(([{ content }]) => content?.message)
  // The second edit is replaced while the first request is running, so three edits make two
  // requests. All three calls must still resolve, including the one whose text was never sent.
  expect(sent).toEqual(["Hot soup", "Cold soup at six"])
  expect(read()).toMatchObject({ state: "EDITED", content: { message: "Cold soup at six" } })
  await vi.waitFor(() => expect(read(his)?.content?.message).toBe("Cold soup at six"))
})

test("a correction stays if the service only knows an earlier one, whose answer was lost", async () => {
  const { hers, his, roomId, topicId } = await meet()
  const message = write("Soup", { roomId, topicId })
  const read = (api = hers) => api.db.getById("Message", message.id)
  await hers.addRoomMessage(message)
  await vi.waitFor(() => expect(read()?.uuid).toBeTruthy())
  const content = { message: "Cold soup" }
  // Writes the state that a correction without an answer leaves behind. `untold` marks it for
  // `sendUntold` and must also protect its text when the synchronisation brings "Hot soup".
  hers.db.save("Message", { id: message.id, state: "PROCESSING", untold: "change", content })
  const earlier = { ...message, uuid: read()!.uuid!, content: { message: "Hot soup" } }
  await hers.http.updateMessage(earlier)
  await vi.waitFor(() => expect(read(his)?.content?.message).toBe("Hot soup"))
  await hers.syncMessages({ roomId })
  expect(read()?.content?.message).toBe("Cold soup")
  sendUntold(hers)
  await vi.waitFor(() => expect(read(his)?.content?.message).toBe("Cold soup"))
  await vi.waitFor(() => expect(read()).toMatchObject({ state: "EDITED", untold: null }))
})

test("an edit ends with its own answer, and not with the edit of another device", async () => {
  const { ann, hers, roomId, topicId } = await meet()
  const message = write("Soup", { roomId, topicId })
  const read = () => hers.db.getById("Message", message.id)
  await hers.addRoomMessage(message)
  await vi.waitFor(() => expect(read()?.uuid).toBeTruthy())
  // Taken before the spies are installed, so that `store` reaches the service directly and can
  // play the other device.
  const { updateMessage } = hers.http
  const store = (text: string) =>
    updateMessage({ ...message, uuid: read()!.uuid!, content: { message: text } })
  const answer = vi.spyOn(hers.http, "updateMessage")
  const send = vi.spyOn(hers.socket!, "updateMessage")
  // The service refuses edits over the websocket, so the client has to fall back to the request,
  // whose answer the test controls through `answer`.
  await control("fault", ann, { frame: "MESSAGE_CHANGED", status: 403 })
  const edit = async (text: string, onOtherDevice: string) => {
    send.mockClear()
    const content = { message: text }
    // Not awaited yet: the change from the other device has to arrive while this edit is still
    // waiting for its confirmation.
    const editing = hers.updateMessage({ ...message, uuid: read()!.uuid!, content })
    await vi.waitFor(() => expect(send).toHaveBeenCalled())
    await Promise.all([editing, store(onOtherDevice)])
  }

  // The service leaves out the second space.
  answer.mockImplementationOnce(() => store("Hot soup"))
  await edit("Hot  soup", "Salad")
  expect(read()).toMatchObject({ state: "EDITED", untold: null, content: { message: "Hot soup" } })

  const refusal = new HttpError("Refused", { status: 403 } as HttpResponse<unknown>)
  answer.mockRejectedValueOnce(refusal)
  await expect(edit("Cold soup", "Bread")).rejects.toBe(refusal)
  // After the refusal the edit is no longer pending, and the text of the other device, which the
  // service does have, must take the place of "Cold soup".
  await vi.waitFor(() =>
    expect(read()).toMatchObject({ untold: null, content: { message: "Bread" } }),
  )
})

test("the message of one account is never sent by the next account", async () => {
  const { ben, hers, his, roomId } = await meet()
  // The next account signs in on her client below, so its own session is ended first.
  await his.destroySession(false)
  const online = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false)
  const message = write("#salad is better", { roomId, newTopicName: "salad" })
  const sending = hers.addRoomMessage(message)
  await hers.destroySession(false)
  await hers.initSession({ token: ben.token })
  await whenSynced(hers)

  const request = vi.spyOn(hers.http, "createTopic")
  online.mockRestore()
  dispatchEvent(new Event("online"))
  // The call began in a session that no longer exists. It must still settle, and must do so
  // without creating the topic for the new account.
  await sending
  expect(request).not.toHaveBeenCalled()
  expect(hers.db.getById("Message", message.id)).toBeUndefined()
})

test("a new topic that waits for its turn is not created by the next account", async () => {
  const { ben, hers, his, roomId } = await meet()
  await his.destroySession(false)
  const request = vi.spyOn(hers.http, "createTopic")
  const name = `topics of ${roomId}`
  let sending = Promise.resolve()
  await inTurn(name, async () => {
    sending = hers.addRoomMessage(write("#salad", { roomId, newTopicName: "salad" }))
    // Changes the account only once the creation is really queued behind this lock. The name must
    // be the one the client uses for new topics of the room, otherwise this polling would time
    // out.
    await vi.waitFor(async () => {
      const { pending = [] } = await navigator.locks.query()
      expect(pending.map((lock) => lock.name)).toContain(name)
    })
    await hers.destroySession(false)
    await hers.initSession({ token: ben.token })
    await whenSynced(hers)
  })
  await sending
  expect(request).not.toHaveBeenCalled()
})

test("an edit that waits when somebody else deletes its message becomes a draft", async () => {
  const { ben, hers, his, roomId, topicId } = await meet()
  const place = { roomId, topicId }
  const [soup, bread, cake] = ["Soup", "Bread", "Cake"].map((text) => write(text, place))
  const stateOf = ({ id }: { id: string }) => his.db.getById("Message", id)?.state
  for (const message of [soup!, bread!, cake!]) await his.addRoomMessage(message)
  await vi.waitFor(() => {
    expect([soup!, bread!, cake!].map(stateOf)).toEqual(["NEW", "NEW", "NEW"])
    expect(hers.db.getById("Message", cake!.id)).toBeDefined()
  })
  const edit = (message: OutgoingMessage, text: string) => {
    const uuid = his.db.getById("Message", message.id!)!.uuid!
    return his.updateMessage({ ...message, uuid, content: { message: text } })
  }

  await control("fault", ben, { frame: "CONNECT", status: 503 })
  await control("drop", ben)
  await vi.waitFor(() => expect(his.socket?.connected).toBe(false))
  vi.spyOn(his.http, "updateMessage").mockRejectedValue(new HttpError("Network Error"))
  await edit(soup!, "Hot soup")
  await edit(cake!, "Big cake")
  // Ben has begun to change this one again.
  const draft = write("Big warm cake", { ...place, state: MessageState.DRAFT })
  // `editedId` ties this draft to the message about the cake. When that message is deleted, its
  // waiting edit must not add a second draft or overwrite this newer text.
  await his.addRoomMessage({ ...draft, editedId: cake!.id })
  expect(await hers.deleteMessages({ ids: [soup!.id, cake!.id] })).toBe(true)
  await control("clear-faults", ben)
  his.socket?.reconnect()
  await vi.waitFor(() => expect(his.synced).toBe(true))
  // The chat is open.
  await his.syncMessages({ roomId })
  await vi.waitFor(() => expect([soup!, cake!].map(stateOf)).toEqual(["REMOVED", "REMOVED"]))

  // Ben deletes this one himself.
  vi.spyOn(his.socket!, "updateMessage").mockReturnValue()
  const waiting = edit(bread!, "Fresh bread")
  expect(await his.deleteMessages({ ids: [bread!.id] })).toBe(true)
  await waiting
  const drafts = findDrafts(his, { roomId }, topicId).map(({ content }) => content?.message)
  // "Fresh bread" is missing because its author deleted the message himself, and "Big cake"
  // because a newer draft exists. Only the edit of the soup has become a draft of its own.
  expect(drafts.sort()).toEqual(["Big warm cake", "Hot soup"])
})
