export const noop = (): void => {}

export const sleep = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds))

/**
 * Lets the page draw and answer between two slices of a long task. Not a timer: those of a hidden
 * page run once a second at most.
 */
export const nextTask = (): Promise<void> =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })

/** One outcome for each item, in their order. An item that fails makes nothing else fail. */
export const allSettled = <T>(items: readonly T[]): Promise<PromiseSettledResult<Awaited<T>>[]> =>
  Promise.allSettled(items)

type CancelableRun<Result> = {
  promise: Promise<Result>
  /** Stops the run, and the step it waits for if that can be stopped. */
  cancelToken: () => void
  readonly cancelled: boolean
}

/** What the promise of a cancelled run fails with. */
const CANCELED = { message: "canceled" }

/**
 * Runs a task that can be stopped between its steps: a generator function that yields what it waits
 * for and gets back the result.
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
