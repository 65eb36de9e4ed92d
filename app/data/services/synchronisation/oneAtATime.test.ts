/*
 * Drives `oneAtATime` with requests that are answered by hand and a faked clock, so that the test
 * decides when a run ends.
 */
import { expect, test, vi } from "vitest"
import type { DatabaseClient } from "@/data/protocol"
import { oneAtATime } from "./oneAtATime"

test("synchronisations wait for each other, but not for a request without an answer", async () => {
  vi.useFakeTimers()
  const db = {} as DatabaseClient
  const answers: (() => void)[] = []
  const run = vi.fn(() => new Promise<void>((resolve) => answers.push(resolve)))
  const start = () => oneAtATime(db, "rooms", run)
  const first = start()
  const second = start()
  expect(start()).toBe(second)
  answers[0]!()
  await first
  // The second one is just beginning.
  start()
  await vi.advanceTimersByTimeAsync(0)
  expect(run).toHaveBeenCalledTimes(2)

  start()
  await vi.advanceTimersByTimeAsync(5000)
  expect(run).toHaveBeenCalledTimes(2)
  // 5000 + 5000 ms reach `LONGEST_WAIT`, so the third run starts although the second was never
  // answered.
  await vi.advanceTimersByTimeAsync(5000)
  expect(run).toHaveBeenCalledTimes(3)
  vi.useRealTimers()
})
