type Reply<Result> = { progress: number } | { result: Result } | { error: Error }

/**
 * Runs a job in a worker, and terminates the worker afterwards. When the job is cancelled, the
 * worker receives the message "cancel" and must reject.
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

/** Called in the worker: handles the job from `runInWorker`. */
export const answerJob = <Job, Result>(run: (job: Job) => Promise<Result>): void =>
  addEventListener("message", ({ data }) => {
    if (data === "cancel") return
    run(data).then(
      (result) => postMessage({ result }),
      (error) => postMessage({ error }),
    )
  })
