/*
 * Checks the order of delayed work and visibility events when a page returns from the background.
 * Fake timers and a mocked visibility state stand in for the browser, and one list records both
 * kinds of events in sequence.
 */
import { afterEach, expect, test, vi } from "vitest"
import { getAppState, onAppStateChange, runAfter } from "."

const show = (visibility: DocumentVisibilityState) => {
  vi.spyOn(document, "visibilityState", "get").mockReturnValue(visibility)
  document.dispatchEvent(new Event("visibilitychange"))
}

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test("overdue timers run before listeners learn that the page is active again", () => {
  vi.useFakeTimers()
  const seen: string[] = []
  const subscription = onAppStateChange((state) => seen.push(state))
  show("hidden")
  expect(getAppState()).toBe("background")
  runAfter(180_000, () => seen.push("due"))
  runAfter(180_000, () => seen.push("cancelled")).cancel()
  runAfter(300_000, () => seen.push("later"))

  // Time passes, but the page's timers are suspended.
  vi.setSystemTime(Date.now() + 200_000)
  // 200 of the needed 180 and 300 seconds have passed, so only the first timer is overdue.
  show("visible")
  expect(seen).toEqual(["background", "due", "active"])

  vi.advanceTimersByTime(300_000)
  expect(seen).toEqual(["background", "due", "active", "later"])
  subscription.remove()
  // After removal, the listener must add no fifth entry.
  show("hidden")
  expect(seen).toHaveLength(4)
})
