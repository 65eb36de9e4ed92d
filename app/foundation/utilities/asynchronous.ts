import { nextTask } from "@/platform/events"

export { nextTask }

export const noop = (): void => {}

export const sleep = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds))

/**
 * Calls the function when the page has nothing more urgent to do, such as rendering a new screen. It
 * waits for a second at most.
 */
export const whenIdle = (run: () => void): void => {
  if ("requestIdleCallback" in globalThis) requestIdleCallback(run, { timeout: 1000 })
  // Safari doesn't have that function. Most screens are rendered by then.
  else setTimeout(run, 200)
}

/**
 * Runs a long task in slices of a few milliseconds, between which the page can render and respond.
 * Each step of the task yields one result or `undefined`. After each slice, its results are passed
 * on, and the caller can end the task.
 */
export async function* inSlices<T>(steps: Iterable<T | undefined>): AsyncGenerator<T[]> {
  let results: T[] = []
  let count = 0
  let sliceEnd = performance.now() + SLICE_MS
  for (const result of steps) {
    if (result !== undefined) results.push(result)
    // Reading the clock can take longer than the step itself.
    if (++count % 20 || performance.now() < sliceEnd) continue
    yield results
    results = []
    await nextTask()
    sliceEnd = performance.now() + SLICE_MS
  }
  yield results
}

/** Leaves half of each frame for rendering. */
const SLICE_MS = 8

/** Resolves with one result for each item, in order. Items that fail don't affect the others. */
export const allSettled = <T>(items: readonly T[]): Promise<PromiseSettledResult<Awaited<T>>[]> =>
  Promise.allSettled(items)

type CancelableRun<Result> = {
  promise: Promise<Result>
  /** Stops the run and, if possible, its pending step. */
  cancelToken: () => void
  readonly cancelled: boolean
}

/** The rejection reason of a cancelled run. */
const CANCELED = { message: "canceled" }

/**
 * Runs a task that can be cancelled between its steps. The task is a generator function, which
 * yields promises and receives their results.
 */
export const makeCancelable = <Args extends unknown[], Result>(
  // biome-ignore lint/suspicious/noExplicitAny: each step gives back a value of its own type.
  task: (...args: Args) => Generator<unknown, Result, any>,
  ...args: Args
): CancelableRun<Result> => {
  let resolve!: (result: Result) => void
  let reject!: (failure: unknown) => void
  const promise = new Promise<Result>((...settle) => {
    ;[resolve, reject] = settle
  })
  let cancelled = false
  let pending: unknown

  const advance = (step: () => IteratorResult<unknown, Result>) => {
    if (cancelled) return
    try {
      const { done, value } = step()
      if (done) return resolve(value)
      pending = value
      Promise.resolve(value).then(
        (result) => advance(() => steps.next(result)),
        (error) => advance(() => steps.throw(error)),
      )
    } catch (error) {
      reject(error)
    }
  }
  const steps = task(...args)
  advance(() => steps.next())

  return {
    promise,
    cancelToken: () => {
      if (cancelled) return
      cancelled = true
      reject(CANCELED)
      if (isCancellable(pending)) pending.cancel()
    },
    get cancelled() {
      return cancelled
    },
  }
}

const isCancellable = (value: unknown): value is { cancel: () => void } =>
  typeof (value as { cancel?: unknown } | undefined)?.cancel === "function"
