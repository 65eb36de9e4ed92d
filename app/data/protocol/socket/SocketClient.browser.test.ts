/*
 * Runs `SocketClient` in a browser against a local service, and checks when it connects, waits and
 * gives up. Each test starts with an open connection and no collected frames. Listeners record the
 * connection's events and the parsed frames, while the tests move the client's fake clock and
 * compare the order of `events`. Lost networks, suspension and the background are imitated with
 * `control`, DOM events and mocks.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { API_ENDPOINT, API_WS_ENDPOINT, EventContentType, RoomType } from "@/foundation"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { HttpClient } from "../rest"
import { NetworkProgressClient } from "./NetworkProgressClient"
import { SocketClient } from "./SocketClient"
import type { SocketFrame } from "./SocketFrame"

const SECOND = 1000

let ann: SignedIn
let client: SocketClient
let events: string[]
let frames: SocketFrame[]

beforeEach(async () => {
  ann = await signIn()
  // Only the client uses fake timers. `vi.waitFor` uses real time.
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"],
  })
  const credentials = new URLSearchParams({ login: ann.deviceId, password: ann.password })
  client = new SocketClient({
    baseURL: `${API_WS_ENDPOINT.replace("http", "ws")}?${credentials}`,
    heartbeatMessage: { data: "ping", contentType: EventContentType.KEEP_ALIVE },
    heartbeatAnswer: EventContentType.KEEP_ALIVE,
  })
  events = []
  frames = []
  client.addEventListener("open", () => events.push("open"))
  client.addEventListener("close", () => events.push("close"))
  client.addEventListener("message", ({ data }) => frames.push(JSON.parse(data)))
  await seen("open")
  // An answer is due soon after opening. It is taken out here, because the next `whenAnswered`
  // expects exactly one frame.
  await whenAnswered()
})

afterEach(() => {
  // The client has to be destroyed while the fake timers are installed, since its own timers
  // belong to them. The last test has already destroyed it, so a second call must be tolerated.
  client.destroyClient()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

/** Waits until exactly these events have arrived, in real time. */
const seen = (...expected: string[]) => vi.waitFor(() => expect(events).toEqual(expected))

/** Waits for the answer to a heartbeat, and forgets it. */
const whenAnswered = async () => {
  await vi.waitFor(() => expect(frames).toMatchObject([{ contentType: "KEEP_ALIVE" }]))
  // The listener pushes to whatever array the variable holds, so assigning a new one is enough.
  frames = []
}

/** Lets time pass until the next heartbeats, which the service answers. */
const pass = async (heartbeats: number) => {
  for (let left = heartbeats; left > 0; left -= 1) {
    vi.advanceTimersByTime(30 * SECOND)
    // A closed client gets no answer, and waiting for one would fail the test.
    if (client.connected) await whenAnswered()
  }
}

const show = (visibility: DocumentVisibilityState) => {
  vi.spyOn(document, "visibilityState", "get").mockReturnValue(visibility)
  document.dispatchEvent(new Event("visibilitychange"))
}

test("a message is sent to the service, and its answer resolves the request", async () => {
  const http = new HttpClient()
  http.baseURL = API_ENDPOINT
  http.setAuthorization(`Basic ${ann.token}`)
  const { data: room } = await http.createRoom({ type: RoomType.GROUP, name: "Cooking" })
  const tracker = new NetworkProgressClient()
  client.addEventListener("message", (message) => {
    const { data, ...frame }: SocketFrame = JSON.parse(message.data)
    tracker.finish(data, frame)
  })

  const now = new Date().toISOString()
  const message = { id: "1234567890123456", roomId: room.id, created: now }
  const content = { message: "Soup is ready" }
  const sent = tracker.create<{ uuid: string }>(
    ({ requestId }) =>
      client.addMessage(
        { ...message, type: "TEXT", modified: now, paymentRule: "FREE", content },
        requestId,
      ),
    { requestId: message.id },
  )
  expect(await sent).toMatchObject({ content })

  client.switchToTopic()
  // The uuid is known only from the answer, as the message was sent with just an `id`.
  client.deleteMessages({ roomId: room.id, messageUuids: [(await sent).uuid] })
  await vi.waitFor(() => expect(frames.at(-1)?.event).toBe("MESSAGE_REMOVED"))
})

test("a lost connection is reopened with increasing delays, and then sends the waiting frames", async () => {
  const { lastOpened } = client
  vi.spyOn(Math, "random").mockReturnValue(1)
  // The faults are set before the drop, so that the first two attempts to reconnect meet them.
  // With `Math.random` fixed at 1, the waits are 1, 2 and 4 seconds, and the third attempt
  // succeeds.
  await control("fault", ann, { frame: "CONNECT", status: 503, times: 2 })
  await control("drop", ann)
  await seen("open", "close")
  expect(client.connected).toBe(false)
  // There is no connection now, so the frame has to wait. The answer repeats its request id, which
  // proves that it was sent after the reopening.
  client.fetchMessagesViews({ roomId: "1" }, "1|2")

  vi.advanceTimersByTime(SECOND)
  await seen("open", "close", "close")
  vi.advanceTimersByTime(SECOND)
  expect(vi.getTimerCount(), "it waits longer now").toBe(1)
  vi.advanceTimersByTime(SECOND)
  await seen("open", "close", "close", "close")
  vi.advanceTimersByTime(4 * SECOND)
  await seen("open", "close", "close", "close", "open")
  expect(client.lastOpened!.getTime()).toBeGreaterThan(lastOpened!.getTime())
  await vi.waitFor(() =>
    expect(frames).toContainEqual(expect.objectContaining({ requestId: "1|2" })),
  )
})

test("the connection is closed and opened with the network", async () => {
  dispatchEvent(new Event("offline"))
  expect(client.connected).toBe(false)
  dispatchEvent(new Event("online"))
  await seen("open", "close", "open")

  client.close()
  dispatchEvent(new Event("online"))
  expect(vi.getTimerCount(), "it was closed on purpose").toBe(0)
  expect(events).toEqual(["open", "close", "open", "close"])
})

test("the heartbeat keeps the connection open, unless the page was suspended", async () => {
  await pass(2)
  expect(events).toEqual(["open"])
  // Only the clock jumps, and no timer fires. The next heartbeat therefore comes 630 seconds after
  // the last one instead of 30, as after a suspension.
  vi.setSystemTime(Date.now() + 600 * SECOND)
  vi.advanceTimersByTime(30 * SECOND)
  await seen("open", "close", "open")
})

test("a connection that is lost without notice is replaced after an unanswered heartbeat", async () => {
  // From now on, nothing reaches the service. The test runner has a websocket, too, and needs it.
  const { send } = WebSocket.prototype
  vi.spyOn(WebSocket.prototype, "send").mockImplementation(function (this: WebSocket, data) {
    if (!this.url.includes(ann.deviceId)) send.call(this, data)
  })
  // This heartbeat is swallowed, which changes nothing at first. The connection is replaced when
  // 10 more seconds bring no answer.
  vi.advanceTimersByTime(30 * SECOND)
  expect(events).toEqual(["open"])
  vi.advanceTimersByTime(10 * SECOND)
  await seen("open", "close", "open")
})

test("a websocket that doesn't open in time is opened again", async () => {
  const { OPEN } = WebSocket
  // The network swallows everything.
  const Unanswered = class {
    static OPEN = OPEN
    close() {}
  }
  vi.stubGlobal("WebSocket", Unanswered)
  client.reconnect()
  // Only the attempt that `reconnect` has just started may use the stub. The next one needs the
  // real class to open.
  vi.unstubAllGlobals()
  await seen("open", "close")
  // The attempt is given up after 10 seconds, which counts as another close. The retry follows
  // within one more second.
  vi.advanceTimersByTime(10 * SECOND)
  expect(events).toEqual(["open", "close", "close"])
  vi.advanceTimersByTime(SECOND)
  await seen("open", "close", "close", "open")
})

test("in the background, the connection stays open for three minutes", async () => {
  show("hidden")
  await pass(3)
  show("visible")
  // The page was hidden for 90 seconds before. If its return had not cancelled the countdown,
  // these 90 seconds would complete the 180 and close the connection.
  await pass(3)
  expect(events).toEqual(["open"])

  show("hidden")
  // Six steps of 30 seconds reach the limit of 180. The connection is then closed, so `pass`
  // doesn't wait for a last answer.
  await pass(6)
  expect(events).toEqual(["open", "close"])
  vi.advanceTimersByTime(600 * SECOND)
  expect(client.connected).toBe(false)
  show("visible")
  await seen("open", "close", "open")

  // Destroying removes the listener for the app state, so showing the page no longer opens a
  // connection.
  client.destroyClient()
  show("hidden")
  show("visible")
  expect(client.connected).toBe(false)
})
