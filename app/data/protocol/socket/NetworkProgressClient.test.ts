/*
 * Checks how `NetworkProgressClient` pairs answers with waiting requests, first with given ids,
 * then with generated ids and a timeout. `finish` removes the request that it settles, so a
 * repeated answer has no effect.
 */
import { expect, test, vi } from "vitest"
import { NetworkProgressClient } from "./NetworkProgressClient"

test("an answer resolves or rejects its request, once", async () => {
  const tracker = new NetworkProgressClient()
  const send = vi.fn()
  const good = tracker.create(send, { requestId: "1" })
  const bad = tracker.create(send, { requestId: "2" })
  expect(send.mock.calls).toEqual([[{ requestId: "1" }], [{ requestId: "2" }]])

  expect(tracker.finish({ id: "1" }, {})).toBe(false)
  expect(tracker.finish({ id: "1" }, { requestId: "1" })).toBe(true)
  expect(tracker.finish({ id: "1" }, { requestId: "1" })).toBe(false)
  expect(await good).toEqual({ id: "1" })

  const refusal = { error: "Forbidden", message: "Not your room" }
  expect(tracker.finish(refusal, { requestId: "2" })).toBe(false)
  await expect(bad).rejects.toThrow("Forbidden: Not your room")
})

test("requests without an id, and without an answer", async () => {
  vi.useFakeTimers()
  const tracker = new NetworkProgressClient()
  const ids: string[] = []
  const requests = [1, 2].map(() =>
    tracker.create(({ requestId }) => ids.push(requestId), { timeout: 500 }),
  )
  // Fake time stands still, so both ids start from the same `Date.now()`. If the first request
  // holds 1000, the second finds it taken and gets 1001.
  expect(new Set(ids).size).toBe(2)
  // This attaches handlers before the timers fire. Otherwise the rejections would be unhandled.
  const failures = Promise.allSettled(requests)
  vi.advanceTimersByTime(500)
  expect(await failures).toMatchObject(
    requests.map(() => ({ reason: new Error("timeout: timeout") })),
  )
  vi.useRealTimers()
})
