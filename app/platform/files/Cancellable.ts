/** Can be stopped; it then fails with the message "canceled". Pass on this very object. */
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
