/*
 * Runs `timeoutNetInfo` against a faked online state to see which of its two handlers is called,
 * and that its promise settles with the handler's own.
 */
import { afterEach, expect, test, vi } from "vitest"
import { timeoutNetInfo } from "."

const setConnected = (connected: boolean) => {
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(connected)
  dispatchEvent(new Event(connected ? "online" : "offline"))
}
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test.each([
  ["is there", 0, "success"],
  ["comes in time", 5_000, "success"],
  ["doesn't come", 60_000, "failure"],
])("when the network %s", async (_, after, expected) => {
  vi.useFakeTimers()
  // Only a delay of 0 starts online; the other cases start offline until their timer fires.
  setConnected(!after)
  setTimeout(() => setConnected(true), after)
  const called: string[] = []
  const waiting = timeoutNetInfo(
    () => called.push("success"),
    () => called.push("failure"),
  )
  // The network due at 60 s is still absent here, so the failure must have been reported by now.
  await vi.advanceTimersByTimeAsync(20_000)
  await waiting
  expect(called).toEqual([expected])
})

test("ends after its handler and fails as it does", async () => {
  let isSent = false
  const send = async () => {
    await new Promise((resolve) => setTimeout(resolve, 20))
    isSent = true
    throw new Error("refused")
  }
  await expect(timeoutNetInfo(send, () => {})).rejects.toThrow("refused")
  expect(isSent).toBe(true)
})
