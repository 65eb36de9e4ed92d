/*
 * Runs transfers with fake work to check how callers share one and how failures are counted. The
 * running transfers and attempt counts outlive a single call, so each test uses its own address.
 */
import { expect, test, vi } from "vitest"
import { FileState, startTransfer } from "./transfers"

type Settings = Partial<Parameters<typeof startTransfer<string>>[0]>

const start = (url: string, settings: Settings) =>
  startTransfer({ state: FileState.DOWNLOADING, url, run: async () => "done", ...settings })

const fail = async () => {
  throw new Error("broken")
}

test("a second request for the same address joins the running transfer", async () => {
  const run = vi.fn(async (_: AbortSignal, report: (percent: number) => void) => {
    await Promise.resolve()
    report(50)
    return "done"
  })
  const [first, second] = [vi.fn(), vi.fn()]
  const onProgress = vi.fn()
  const transfer = start("joined", { run, onSuccess: first })
  const joined = start("joined", { run, onSuccess: second, onProgress })
  expect(await Promise.all([transfer.result, joined.result])).toEqual(["done", "done"])
  // Only the caller that starts the work has its `onSuccess` registered.
  expect([run, first, second].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0])
  // Joining emits 1, the work reports 50, and the end emits 0.
  expect(onProgress.mock.calls).toEqual([[1], [50], [0]])
})

test("attempts are counted until one succeeds or is cancelled", async () => {
  const onError = vi.fn()
  const wait = () => new Promise<string>(() => {})
  // `undefined` keeps the default run, which succeeds and resets the count.
  for (const run of [fail, fail, undefined, fail, wait, fail]) {
    const { result, cancelToken } = start("counted", { ...(run && { run }), onError })
    if (run === wait) cancelToken()
    // The transfer's own handlers were attached first, so it has ended before the next one starts.
    await result.catch(() => {})
  }
  expect(onError.mock.calls.map(([{ message }, attempt]) => [message, attempt])).toEqual([
    ["broken", 0],
    ["broken", 1],
    ["broken", 0],
    ["canceled", undefined],
    ["broken", 0],
  ])
})
