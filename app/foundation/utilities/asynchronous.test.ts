/*
 * Runs small generator tasks through `makeCancelable` and checks how their promises settle.
 */
import { expect, test, vi } from "vitest"
import { makeCancelable } from "./asynchronous"

test("a task gets the results of its steps and may catch their failures", async () => {
  const run = makeCancelable(function* (start: number) {
    const sum: number = yield Promise.resolve(start + 1)
    try {
      yield Promise.reject(new Error("offline"))
    } catch (error) {
      return `${sum}, ${(error as Error).message}`
    }
  }, 1)
  await expect(run.promise).resolves.toBe("2, offline")
  expect(run.cancelled).toBe(false)
})

test("an error of the task rejects the promise, even before the first step", async () => {
  const failure = new Error("no file")
  const run = makeCancelable(function* () {
    // The empty `yield*` adds no step, so the error is thrown by the first `next()`, while
    // `makeCancelable` is still running.
    yield* []
    throw failure
  })
  await expect(run.promise).rejects.toBe(failure)
})

test("cancelling stops the pending step and all later ones", async () => {
  const later = vi.fn()
  const transfer = Object.assign(Promise.resolve(), { cancel: vi.fn() })
  const run = makeCancelable(function* () {
    yield transfer
    later()
  })
  // The first step ran synchronously, so `transfer` is already the pending value here. The second
  // call returns early, which keeps `cancel` at one call.
  run.cancelToken()
  run.cancelToken()
  expect(run.cancelled).toBe(true)
  expect(transfer.cancel).toHaveBeenCalledOnce()
  await expect(run.promise).rejects.toEqual({ message: "canceled" })
  expect(later).not.toHaveBeenCalled()
})
