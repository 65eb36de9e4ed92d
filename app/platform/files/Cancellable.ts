/**
 * A promise that can be cancelled, and then rejects with the message "canceled". Return this object
 * itself: promises derived from it have no `cancel`.
 */
export interface Cancellable<Result> extends Promise<Result> {
  cancel: () => void
}

export const cancellable = <Result>(
  run: (signal: AbortSignal) => Promise<Result>,
): Cancellable<Result> => {
  const controller = new AbortController()
  return Object.assign(run(controller.signal), {
    cancel: () => controller.abort(new Error("canceled")),
  })
}
