/*
 * Checks how the emitter removes subscriptions, waits for asynchronous listeners and copes with
 * failing ones. The tests share one spy on `console.error`, which keeps the expected failures out
 * of the output and lets the last test read the message.
 */
import { expect, test, vi } from "vitest"
import { EventEmitter } from "./EventEmitter"

const log = vi.spyOn(console, "error").mockReturnValue()

test("subscriptions are removed one by one, or all of one event", () => {
  const emitter = new EventEmitter<{ synced: [boolean]; closed: [] }>()
  const listener = vi.fn()
  const closed = vi.fn()
  const first = emitter.addListener("synced", listener)
  emitter.addListener("synced", listener)
  emitter.addListener("closed", closed)

  // The same function is subscribed twice. Removing the first subscription again must not take the
  // second one with it, so one call remains.
  first.remove()
  first.remove()
  emitter.emit("synced", true)
  expect(listener.mock.calls).toEqual([[true]])

  emitter.removeAllListeners("synced")
  emitter.emit("synced", false)
  emitter.emit("closed")
  expect(listener).toHaveBeenCalledOnce()
  expect(closed).toHaveBeenCalledOnce()
})

test("waits for the work of the listeners, even if some of it fails", async () => {
  const emitter = new EventEmitter<{ closing: [] }>()
  const finish: (() => void)[] = []
  emitter.addListener("closing", () => Promise.reject(new Error("broken screen")))
  emitter.addListener("closing", () => new Promise<void>((resolve) => finish.push(resolve)))
  const isDone = vi.fn()
  const emitting = emitter.emitAndWait("closing").then(isDone)
  // A timer runs after the pending microtasks, so the rejection has been handled by now and only
  // the second listener can still hold up `emitAndWait`.
  await new Promise((resolve) => setTimeout(resolve))
  expect(isDone).not.toHaveBeenCalled()
  finish[0]!()
  await emitting
})

test("a listener removed by another one isn't called, and a failing one doesn't stop the others", () => {
  const emitter = new EventEmitter<Record<string, [number]>>()
  const removed = vi.fn()
  const last = vi.fn()
  emitter.addListener("task", () => {
    // `subscription` is assigned further down, but before `emit` runs this listener.
    subscription.remove()
    throw new Error("broken screen")
  })
  const subscription = emitter.addListener("task", removed)
  emitter.addListener("task", last)

  emitter.emit("task", 50)
  expect(removed).not.toHaveBeenCalled()
  expect(last).toHaveBeenCalledWith(50)
  expect(log).toHaveBeenCalledWith("Failed to react to an event:", new Error("broken screen"))
})
