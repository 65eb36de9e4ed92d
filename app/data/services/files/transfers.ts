import { EventEmitter, type Subscription } from "@/platform/events"
import type { Cancellable } from "@/platform/files"
import { whileFilesStay } from "./clearing"

export const FileState = { UPLOADING: 0, DOWNLOADING: 1 } as const
export type FileState = (typeof FileState)[keyof typeof FileState]

/** A running upload or download. */
export type Transfer<Result = unknown> = {
  /** Cancels the transfer, which then rejects with the message "canceled". */
  cancelToken: () => void
  /** The subscription of the caller's progress callback. */
  subscription?: Subscription
  state: FileState
  /**
   * The result of the transfer. If the file was already being transferred, this is the result of
   * the running transfer, and `onSuccess` and `onError` of the later callers are not called.
   */
  result: Promise<Result>
}

export type TransferCallbacks<Result> = {
  /** In per cent: first of the compression of a video, then of the transfer itself. */
  onProgress?: (percent: number) => void
  onSuccess?: (result: Result) => void
  /**
   * `attempt` starts from 0 and is reset when the transfer succeeds. It is absent if the transfer
   * was cancelled.
   */
  onError?: (error: Error, attempt?: number) => void
}

type Task<Result> = TransferCallbacks<Result> & {
  state: FileState
  /** The address of the file on the service. Only one transfer per address runs at a time. */
  url: string
  /** Must stop when `signal` is aborted, and delete its files. */
  run: (signal: AbortSignal, report: (percent: number) => void) => Promise<Result>
}

export const startTransfer = <Result>(task: Task<Result>): Transfer<Result> => {
  const { state, url, onProgress } = task
  const id = `${state}:${url}`
  const subscription = onProgress && progress.addListener(id, onProgress)
  progress.emit(id, 1)
  const { result } = running.get(id) ?? start(id, task)
  // Look it up by its id: a failed transfer may have been replaced by a new one.
  const cancelToken = () => running.get(id)?.cancel()
  return { cancelToken, subscription, state, result: result as Promise<Result> }
}

export const cancelTransfers = (): void => {
  for (const { cancel } of running.values()) cancel()
}

/** Cancels a request when the signal of its transfer is aborted. */
export const stopWith = <Result>(
  signal: AbortSignal,
  step: Cancellable<Result>,
): Cancellable<Result> => {
  if (signal.aborted) step.cancel()
  signal.addEventListener("abort", step.cancel)
  return step
}

const running = new Map<string, { cancel: () => void; result: Promise<unknown> }>()
/** The number of the last attempt for each address that has not succeeded yet. */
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
