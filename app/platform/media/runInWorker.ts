type Reply<Result> = { progress: number } | { result: Result } | { error: Error }

/**
 * Gives one job to a worker of its own, which ends with it. A job that can be stopped gets the
 * message "cancel" and answers it by failing.
 */
export const runInWorker = <Result>(
  worker: Worker,
  job: object,
  { signal, onProgress }: { signal?: AbortSignal; onProgress?: (fraction: number) => void } = {},
): Promise<Result> =>
  new Promise<Result>((resolve, reject) => {
    worker.addEventListener("message", ({ data }: MessageEvent<Reply<Result>>) => {
      if ("progress" in data) onProgress?.(data.progress)
      else if ("result" in data) resolve(data.result)
      else reject(data.error)
    })
    worker.addEventListener("error", () => reject(new Error("The worker didn't start")))
    signal?.addEventListener("abort", () => worker.postMessage("cancel"))
    worker.postMessage(job)
  }).finally(() => worker.terminate())

/** The other side: what a worker does with the job it is given. */
export const answerJob = <Job, Result>(run: (job: Job) => Promise<Result>): void =>
  addEventListener("message", ({ data }) => {
    if (data === "cancel") return
    run(data).then(
      (result) => postMessage({ result }),
      (error) => postMessage({ error }),
    )
  })
