import { EventEmitter, type Subscription } from "@/platform/events"
import type { Cancellable } from "@/platform/files"
import { whileFilesStay } from "./clearing"

export const FileState = { UPLOADING: 0, DOWNLOADING: 1 } as const
export type FileState = (typeof FileState)[keyof typeof FileState]

/** A running upload or download. */
export type Transfer<Result = unknown> = {
  /** The transfer then fails with the message "canceled". */
  cancelToken: () => void
  /** To the progress that the caller wants to hear of. */
  subscription?: Subscription
  state: FileState
  /** Also for those who join a transfer that runs already; their other callbacks are not called. */
  result: Promise<Result>
}

export type Hearing<Result> = {
  /** Percentages; 0 and 1 stand for the steps before and after. */
  onProgress?: (percent: number) => void
  onSuccess?: (result: Result) => void
  /** `attempt` counts from 0 until the address succeeds; it is absent after a cancellation. */
  onError?: (error: Error, attempt?: number) => void
}

type Task<Result> = Hearing<Result> & {
  state: FileState
  /** Of the file at the service. There is one transfer for an address at a time. */
  url: string
  /** Ends soon after `signal` is aborted, and then leaves nothing behind. */
  run: (signal: AbortSignal, report: (percent: number) => void) => Promise<Result>
}

export const startTransfer = <Result>(task: Task<Result>): Transfer<Result> => {
  const { state, url, onProgress } = task
  const id = `${state}:${url}`
  const subscription = onProgress && progress.addListener(id, onProgress)
  progress.emit(id, 1)
  const { result } = running.get(id) ?? start(id, task)
  // By its id, since a failed transfer may have been started again.
  const cancelToken = () => running.get(id)?.cancel()
  return { cancelToken, subscription, state, result: result as Promise<Result> }
}

export const cancelTransfers = (): void => {
  for (const { cancel } of running.values()) cancel()
}

/** Stops a step together with the transfer it belongs to. */
export const stopWith = <Result>(
  signal: AbortSignal,
  step: Cancellable<Result>,
): Cancellable<Result> => {
  if (signal.aborted) step.cancel()
  signal.addEventListener("abort", step.cancel)
  return step
}

const running = new Map<string, { cancel: () => void; result: Promise<unknown> }>()
/** The newest one of each address that did not succeed yet. */
const attempts = new Map<string, number>()
const progress = new EventEmitter<Record<string, [percent: number]>>()

const start = <Result>(id: string, { run, onSuccess, onError }: Task<Result>) => {
  const attempt = (attempts.get(id) ?? -1) + 1
  attempts.set(id, attempt)
  const controller = new AbortController()
  const { signal } = controller
  const cancellation = new Promise<never>((_, reject) => {
    signal.addEventListener("abort", () => reject(signal.reason))
  })
  const work = whileFilesStay(() => run(signal, (percent) => progress.emit(id, percent)))
  const result = Promise.race([work, cancellation])
  running.set(id, { cancel: () => controller.abort(new Error("canceled")), result })
  result.then(
    (value) => {
      end(id, true)
      onSuccess?.(value)
    },
    (error) => {
      end(id, signal.aborted)
      onError?.(error, signal.aborted ? undefined : attempt)
    },
  )
  return { result }
}

const end = (id: string, isSettled: boolean) => {
  progress.emit(id, 0)
  progress.removeAllListeners(id)
  running.delete(id)
  if (isSettled) attempts.delete(id)
}
