import { expect, test, vi } from "vitest"
import {
  generateAuthToken,
  generateId,
  generateUUID,
  MessageState,
  MessageType,
  PaymentRule,
  sleep,
} from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "./Api"
import type { SyncedRoom } from "./rooms/types"
import type { OutgoingMessage } from "./sending/types"
import { createApi, meet, whenSynced } from "./testSession"

const HISTORY = { rooms: 1000, messages: 100_000 }

test("a user with 1,000 rooms signs in with few requests; later, only changes are fetched", async () => {
  const phone = `+35840${Math.random().toFixed(7).slice(2)}`
  const api = createApi()
  const password = generateUUID()
  await api.http.createAccount({
    transport: "SMS",
    recipient: phone,
    client: "ANDROID",
    uniqueDeviceId: password,
  })
  const { code } = await control<{ code: string }>("code", { phone })
  const { data } = await api.http.verifyAccount({ code, recipient: phone, password })
  await control("history", { phone }, HISTORY)

  const requests = vi.spyOn(XMLHttpRequest.prototype, "send")
  await api.initSession({ token: generateAuthToken(data.deviceId, password) })
  await whenSynced(api)
  expect(requests.mock.calls.length).toBeLessThan(20)
  expect(api.db.getCollection("Room").length).toBeGreaterThan(HISTORY.rooms)

  const request = vi.spyOn(api.http, "syncRooms")
  await control("drop", { phone })
  await vi.waitFor(() => expect(request).toHaveBeenCalledOnce())
  const { data: rooms } = await request.mock.results[0]!.value
  expect(rooms.length).toBeGreaterThan(HISTORY.rooms)
  // Unread messages may have been read on another device.
  const isRead = ({ lastMessage }: SyncedRoom) => lastMessage?.read !== false
  const changed = rooms.filter((room: SyncedRoom) => Object.keys(room).length > 1 && isRead(room))
  expect(changed).toEqual([])
  await api.destroySession(true)
}, 60_000)

const write = (roomId: string, topicId: string, text: string): Written => ({
  id: generateId(),
  roomId,
  topicId,
  type: MessageType.TEXT,
  paymentRule: PaymentRule.FREE,
  content: { message: text },
})
type Written = OutgoingMessage & { id: string }

const stateOf = (api: Api, { id }: { id: string }) => api.db.getById("Message", id)?.state
const textsOf = (api: Api, roomId: string) =>
  api.db
    .getCollection("Message")
    .filtered('roomId == $0 AND type == "TEXT" AND state != "REMOVED" SORT(created ASC)', roomId)
    .map(({ content }) => content?.message)

test("a message reaches the other user", async () => {
  const { hers, his, roomId, topicId } = await meet()
  const soup = write(roomId, topicId, "Soup is ready")
  const sending = hers.addRoomMessage(soup)
  expect(stateOf(hers, soup)).toBe(MessageState.SENDING)
  await sending
  await vi.waitFor(() => expect(textsOf(his, roomId)).toEqual(["Soup is ready"]))
  await vi.waitFor(() => expect(stateOf(hers, soup)).toBe(MessageState.NEW))
})

type Meeting = Awaited<ReturnType<typeof meet>>

test.each<[string, (meeting: Meeting, sent: Written) => Promise<void>]>([
  [
    "the connection is lost while it is sent",
    async ({ ann, hers }, soup) => {
      await control("fault", ann, { frame: "MESSAGE_ADDED", drop: true, times: 1 })
      await hers.addRoomMessage(soup)
    },
  ],
  [
    "the client is closed while it is sent",
    async ({ ann, hers }, soup) => {
      const sending = hers.addRoomMessage(soup)
      await hers.destroySession(false)
      await sending
      await hers.initSession({ token: ann.token })
    },
  ],
  [
    "the service fails with status 500 and the user sends it again",
    async ({ ann, hers }, soup) => {
      await control("fault", ann, { frame: "CONNECT", status: 500 })
      await control("fault", ann, { request: "POST /v1/rooms/*", status: 500 })
      await control("drop", ann)
      await vi.waitFor(() => expect(hers.socket?.connected).toBe(false))
      await hers.addRoomMessage(soup)
      await vi.waitFor(() => expect(stateOf(hers, soup)).toBe(MessageState.FAILED))
      await control("clear-faults", ann)
      await hers.addRoomMessage(soup)
    },
  ],
])("a message arrives once when %s", async (_, send) => {
  const meeting = await meet()
  const { hers, his, roomId, topicId } = meeting
  const soup = write(roomId, topicId, "Soup is ready")
  await send(meeting, soup)
  await vi.waitFor(() => expect(stateOf(hers, soup)).toBe(MessageState.NEW), 5000)
  await vi.waitFor(() => expect(textsOf(his, roomId)).toEqual(["Soup is ready"]))
  expect(textsOf(hers, roomId)).toEqual(["Soup is ready"])
})

test("repeated and reordered events change nothing", async () => {
  const { hers, his, roomId, topicId } = await meet()
  const received = vi.spyOn(his, "receiveEvent")
  const soup = write(roomId, topicId, "Soup is ready")
  const wrong = write(roomId, topicId, "Wrong room")
  for (const message of [soup, wrong]) {
    await hers.addRoomMessage(message)
    await vi.waitFor(() => expect(stateOf(hers, message)).toBe(MessageState.NEW))
  }
  const { uuid } = hers.db.getById("Message", soup.id)!
  await hers.updateMessage({ ...soup, uuid: uuid!, content: { message: "Soup is hot" } })
  await hers.deleteMessage(wrong)
  await vi.waitFor(() => expect(textsOf(his, roomId)).toEqual(["Soup is hot"]))

  const frames = received.mock.calls.map(([frame]) => frame)
  for (const frame of [...frames, ...frames.toReversed()]) his.receiveEvent(frame)
  await sleep(200)
  expect(textsOf(his, roomId)).toEqual(["Soup is hot"])
})

test("after a long time offline, all messages arrive once", async () => {
  const { ben, hers, his, roomId, topicId } = await meet()
  await hers.addRoomMessage(write(roomId, topicId, "Soup is ready"))
  await vi.waitFor(() => expect(textsOf(his, roomId)).toHaveLength(1))
  await his.destroySession(false)

  const lost = write(roomId, topicId, "Wrong room")
  for (const message of [lost, write(roomId, topicId, "It gets cold")])
    await hers.addRoomMessage(message)
  await vi.waitFor(() => expect(stateOf(hers, lost)).toBe(MessageState.NEW))
  await hers.deleteMessage(lost)

  await his.initSession({ token: ben.token })
  await whenSynced(his)
  await his.getMessages({ roomId })[1]?.()
  const expected = ["Soup is ready", "It gets cold"]
  await vi.waitFor(() => expect(textsOf(his, roomId)).toEqual(expected))
})
