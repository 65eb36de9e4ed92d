/*
 * Opens sessions at the local service and disturbs them, to see how they recover. `control` makes
 * the service drop or refuse the connection or a request of one account, while spies create what
 * is easier to arrange in the client, such as a request that never ends. Several tests wait for
 * `whenSynced` first, so that the disturbance meets a session that was already in order.
 */
import { expect, test, vi } from "vitest"
import { nextTask, noop, STORAGE_KEY_PUSH, Storage } from "@/foundation"
import { control, signIn } from "@/testing/localService"
import { openSession, whenSynced } from "../testSession"

test("a failed synchronisation of the rooms is repeated", async () => {
  const { api, account } = await openSession()
  await whenSynced(api)
  const listener = vi.fn()
  api.onSynced(listener)
  const others = vi.spyOn(api.http, "getBlockedUsers")
  await control("fault", account, { request: "POST /v1/rooms", status: 500, times: 1 })
  await control("drop", account)
  await vi.waitFor(() => expect(api.socket?.connected).toBe(false))
  await vi.waitFor(() => expect(api.socket?.connected).toBe(true))
  // The socket is connected again, but the request for the rooms got the 500. So the listener has
  // only heard `false`, and the blocked users must not be requested before the rooms are there.
  expect([listener.mock.calls, others.mock.calls]).toEqual([[[false]], []])
  await vi.waitFor(() => expect(api.synced).toBe(true))
  await vi.waitFor(() => expect(others).toHaveBeenCalledOnce())
})

test("a lost connection is reopened quickly three times, then with delays", async () => {
  const { api, account } = await openSession()
  await whenSynced(api)
  const closed = vi.fn()
  api.socket?.addEventListener("close", closed)
  await control("fault", account, { frame: "CONNECT", status: 503 })
  await control("drop", account)
  // One close by the drop and three by the refused quick attempts: 1 + 3 = 4. The half second that
  // follows would reveal a fifth attempt without delay.
  await vi.waitFor(() => expect(closed).toHaveBeenCalledTimes(4))
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(closed).toHaveBeenCalledTimes(4)
})

test("the rooms are also synchronised if the network blocks websockets", async () => {
  const account = await signIn()
  // This must come before the session is opened, otherwise its first connection would succeed.
  await control("fault", account, { frame: "CONNECT", status: 503 })
  const { api } = await openSession(account)
  await vi.waitFor(() => expect(api.getRooms()[0]).not.toHaveLength(0))
  await vi.waitFor(() => expect(api.getInvitations()[0]).not.toHaveLength(0))
  expect(api.synced).toBe(true)
})

test("without a websocket, a service that doesn't answer gets no further requests", async () => {
  const { api } = await openSession()
  await whenSynced(api)
  vi.spyOn(api.socket!, "connected", "get").mockReturnValue(false)
  const request = vi.spyOn(api.http, "joinToDirectRoomsByInvitations")
  request.mockReturnValue(new Promise(noop) as never)
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  api.reconnectCounter = 3
  // Three disconnects and 3 × 20 s give time for repetitions, but the first request is still
  // pending, so it has to remain the only one.
  for (let time = 0; time < 3; time += 1) {
    api.onSocketDisconnect()
    await vi.advanceTimersByTimeAsync(20_000)
  }
  vi.useRealTimers()
  expect(request).toHaveBeenCalledOnce()
})

test("if the account closes during a synchronisation, the next one doesn't count as complete", async () => {
  const { api } = await openSession()
  await whenSynced(api)
  vi.spyOn(api.socket!, "connected", "get").mockReturnValue(false)
  let closing = Promise.resolve()
  // The account closes in the middle of the synchronisation, and `closing` keeps the promise so
  // that the test can wait for the same end.
  vi.spyOn(api, "syncRooms").mockImplementationOnce(() => {
    closing = api.destroySession(false)
    return closing as never
  })
  api.reconnectCounter = 3
  api.onSocketDisconnect()
  await closing
  // Lets the interrupted synchronisation run on after `syncRooms`. Checked earlier, `synced` could
  // be false just because that code hadn't run yet.
  await nextTask()
  expect(api.synced).toBe(false)
})

test("a push token that the service has refused is sent again", async () => {
  const { api, account } = await openSession()
  const listener = vi.fn()
  api.onNotificationSubscribed(listener)
  const request = vi.spyOn(api.http, "subscribeNotifications")
  await control("fault", account, { request: "POST /v1/devices/subscribe", status: 503, times: 1 })
  await api.subscribeNotifications("push token")
  await api.subscribeNotifications()
  await api.subscribeNotifications()
  // The 503 reports `false`, the call without a token sends the same one again and reports `true`,
  // and the third has nothing left to send: `false` without a request.
  expect(listener.mock.calls).toEqual([[false], [true], [false]])
  expect(request.mock.calls).toEqual([
    ["push token", "ANDROID"],
    ["push token", "ANDROID"],
  ])
  expect(await Storage.getItem(STORAGE_KEY_PUSH)).toBeUndefined()
})
