/*
 * Checks the chat through a running service, from the point of view of two connected members of
 * one group. The tests share one service, and each begins with a group of its own from `meet`.
 * Actions go in over a socket or a request, and the effects are read from the other member's
 * socket or from a later request. Events of one kind are awaited in the order in which they
 * arrive, so an event that a test skips would be taken for the next one.
 */
import { afterAll, beforeAll, expect, test } from "vitest"
import { startService } from "./startService.ts"

let service: Awaited<ReturnType<typeof startService>>
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.stop())

/** Two members of one group, both connected. */
const meet = async () => {
  const [ana, ben] = await Promise.all([service.signIn("Ana"), service.signIn("Ben")])
  const room = await ana.get("POST /v1/rooms/group", {
    type: "GROUP",
    name: "Weekend",
    contacts: [String(ben.id)],
  })
  const [hers, his] = await Promise.all([ana.connect(), ben.connect()])
  return { ana, ben, hers, his, room, roomId: String(room.id), topicId: String(room.topics[0].id) }
}

const textMessage = (id: string, roomId: string, topicId: string, message: string) => ({
  id,
  roomId,
  topicId,
  type: "TEXT",
  paymentRule: "FREE",
  content: { message },
})

test("a message reaches the other member, is changed, liked and deleted", async () => {
  const { ana, ben, hers, his, roomId, topicId } = await meet()
  // The sixteen digits return as the last two groups of the uuid, here 1234-567812345678.
  const id = "1234567812345678"
  const message = textMessage(id, roomId, topicId, "Hello")
  hers.send("MESSAGE_ADDED", "MESSAGE", message, id)
  const echo = await hers.next("MESSAGE_ADDED")
  // A creator's own message counts as read, and the request id lets the client match the echo to
  // what it sent. The other member asked for nothing and so gets no request id.
  expect(echo).toMatchObject({ contentType: "MESSAGE", requestId: id, data: { id, isRead: true } })
  const received = await his.next("MESSAGE_ADDED")
  expect(received.requestId).toBeUndefined()
  expect(received.data).toMatchObject({ id, isRead: false, content: { message: "Hello" } })
  const { uuid } = received.data
  expect(uuid.split("-").slice(-2).join("")).toBe(id)

  // Sending the same message again, as after a lost connection, must not duplicate it.
  hers.send("MESSAGE_ADDED", "MESSAGE", message, id)
  // The first groups of a uuid are random, so an equal uuid can only come from the message that is
  // already stored.
  expect((await hers.next("MESSAGE_ADDED")).data.uuid).toBe(uuid)

  const changed = { ...message, uuid, content: { message: "Hello!" } }
  hers.send("MESSAGE_CHANGED", "MESSAGE", changed)
  const change = await his.next("MESSAGE_CHANGED")
  expect(change.data).toMatchObject({ state: "EDITED", content: { message: "Hello!" } })

  his.send("REACTED", "REACTION", { roomId, topicId, uuid, content: "🎉" }, `${uuid}|🎉`)
  // `isMy` depends on who receives the event: false for Ana, true for Ben, with the same count and
  // members.
  const reaction = { content: "🎉", count: 1, isMy: false, members: [ben.id] }
  expect((await hers.next("REACTIONS_CHANGED")).data).toMatchObject([
    { uuid, reactions: [reaction] },
  ])
  expect((await his.next("REACTIONS_CHANGED")).data[0].reactions).toEqual([
    { ...reaction, isMy: true },
  ])
  const members = await ana.get(`GET /v1/rooms/${roomId}/messages/${uuid}/reactions/members`)
  expect(members).toEqual({ "🎉": [ben.id] })

  hers.send("MESSAGE_REMOVED", "MESSAGE", { roomId, topicId, messageUuids: [uuid] })
  const removal = await his.next("MESSAGE_REMOVED")
  expect(removal.data).toMatchObject({ state: "REMOVED", messageUuids: [uuid] })
  const { content } = await ben.get(`GET /v2/rooms/${roomId}/messages/history`)
  expect(content.map((one: { uuid: string }) => one.uuid)).not.toContain(uuid)
})

test("synchronisation returns only what has changed", async () => {
  const { ana, ben, roomId, topicId } = await meet()
  const first = (await ben.get("POST /v1/rooms")).find(
    ({ id }: { id: number }) => `${id}` === roomId,
  )
  expect(first).toMatchObject({ name: "Weekend", isMember: true, membersCount: 2 })

  const sync = async (lastMessageUuid: string | null) => {
    // One millisecond ahead of the clock, so that a change stamped with the present time lies
    // before the synchronisation.
    const lastEvents = [{ roomId, synced: new Date(Date.now() + 1).toISOString(), lastMessageUuid }]
    const rooms = await ben.get("POST /v1/rooms", { lastEvents })
    return rooms.find(({ id }: { id: number }) => `${id}` === roomId)
  }
  expect(await sync(null)).toEqual({ id: Number(roomId) })

  // Taken before the message exists, so that its removal falls into the range asked for below.
  const since = new Date().toISOString()
  const message = textMessage("2234567812345678", roomId, topicId, "News")
  const { uuid } = await ana.get(`POST /v1/rooms/${roomId}/messages`, message)
  // The client names no last message here, so the new one is sent. Once it names that uuid, the
  // room shrinks to its id again.
  expect(await sync(null)).toEqual({
    id: Number(roomId),
    lastMessage: expect.objectContaining({ uuid }),
  })
  expect(await sync(uuid)).toEqual({ id: Number(roomId) })

  await ana.get(`DELETE /v2/rooms/${roomId}/messages/${topicId}/${uuid}`)
  const history = `GET /v2/rooms/${roomId}/messages/history`
  // With `modified`, the history includes removed messages, so a client can drop its copies.
  // Without it, they are left out, as the first test shows.
  const { content } = await ben.get(`${history}?modified=${since}&topicId=__general__`)
  expect(content).toMatchObject([{ uuid, state: "REMOVED", content: {} }])
})

test("an author sees how many members have read a message", async () => {
  const { hers, his, roomId, topicId } = await meet()
  const id = "3234567812345678"
  hers.send("MESSAGE_ADDED", "MESSAGE", textMessage(id, roomId, topicId, "Seen?"), id)
  const { uuid } = (await his.next("MESSAGE_ADDED")).data
  const askViews = async () => {
    const requestId = `${roomId}|${topicId}`
    hers.send("MESSAGES_VIEWS_REQUESTED", "MESSAGES_VIEWS_FILTER", { roomId, limit: 1 }, requestId)
    const answer = await hers.next("MESSAGES_VIEWS_RESPONSE")
    expect(answer.requestId).toBe(requestId)
    return answer.data
  }
  expect(await askViews()).toEqual([{ uuid, views: 0 }])
  his.send("MESSAGE_RECEIVED", "CONFIRMATION", {
    sourceEvent: "MESSAGE_ADDED",
    sourceId: uuid,
    isRead: true,
    reedRoomId: roomId,
    reedTopicId: topicId,
  })
  // Nothing is awaited for the confirmation itself. The topic switch follows it on the same socket
  // and is answered, and waiting for that answer keeps the author's next question, on another
  // socket, from overtaking both.
  his.send("TOPIC_SWITCHED", "ACTIVE_TOPIC", { roomId, topicId }, `${roomId}|${topicId}`)
  await his.next("REACTIONS_CHANGED")
  expect(await askViews()).toEqual([{ uuid, views: 1 }])
})

test("comments stay with their message when it moves, and can be switched off", async () => {
  const { ana, ben, hers, his, roomId, topicId } = await meet()
  const path = `POST /v1/rooms/${roomId}`
  const post = textMessage("6234567812345678", roomId, topicId, "What do you think?")
  const { uuid } = await ana.get(`${path}/messages`, post)
  const fields = { name: "Comments", type: "COMMENT", pinnedMessage: uuid }
  const thread = await ben.get(`${path}/topics`, fields)
  // Whoever asks second gets the existing thread, so one message never has its comments split
  // between two topics.
  expect((await ana.get(`${path}/topics`, fields)).id).toBe(thread.id)
  const comment = (id: string) => textMessage(id, roomId, String(thread.id), "A lot")
  his.send("MESSAGE_ADDED", "MESSAGE", comment("7234567812345678"), "7234567812345678")
  // Ana's post was also announced to Ben, and that event is still waiting ahead of the echo of his
  // comment.
  expect((await his.next("MESSAGE_ADDED")).data).toMatchObject({ id: post.id })
  expect((await his.next("MESSAGE_ADDED")).data).toMatchObject({ isComment: true })

  const other = await ana.get(`${path}/topics`, { name: "Elsewhere" })
  const move = { roomId, newTopicId: other.id, oldTopicId: topicId, messageUuids: [uuid] }
  hers.send("MESSAGES_MOVED", "MOVED_MESSAGES", move)
  // Moving leaves the old message behind as MOVED and creates a copy with a new uuid in the other
  // topic. The count below is asked for by the new uuid, so the thread must have followed the
  // copy.
  const { movedFrom, movedTo } = (await his.next("MESSAGES_MOVED")).data
  expect(movedFrom).toMatchObject([{ uuid, state: "MOVED" }])
  expect(movedTo).toMatchObject([{ topicId: other.id, state: "NEW", content: post.content }])
  const moved = movedTo[0].uuid
  expect(await ben.get("POST /v1/comments/count", { roomId, uuids: [moved] })).toEqual([
    { uuid: moved, roomId: Number(roomId), count: 1 },
  ])

  await ana.get(`${path}/messages/${moved}/comments/toggle`, { name: "Comments" })
  // The thread itself still exists under the same id. The refusal comes as a STATUS event to the
  // sender.
  his.send("MESSAGE_ADDED", "MESSAGE", comment("8234567812345678"), "8234567812345678")
  expect((await his.next("STATUS")).data.message).toBe("Comments are disabled")
})
