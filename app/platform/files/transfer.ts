import axios from "axios"
import { failUnanswered, HttpError, repeatUnanswered } from "@/platform/http"
import { type Cancellable, cancellable } from "./Cancellable"
import { createFile } from "./FileWriter"
import { readFile } from "./readFile"

/** Called with whole percentages, about ten times per transfer. */
export type OnProgress = (percent: number) => void

/** In ms. How long an upload may make no progress. On a slow network, a video can take an hour. */
const UPLOAD_TIMEOUT = 300_000

/** Uploads a file with PUT. Resolves with the reply, whatever its status. */
export const uploadFile = ({
  path,
  url,
  headers = {},
  onProgress,
}: {
  path: string
  url: string
  headers?: Record<string, string>
  onProgress?: OnProgress
}): Cancellable<{ status: number; data: string }> =>
  cancellable(async (signal) => {
    const file = await readFile(path)
    const report = tenTimes(onProgress)
    const send = (attempt: AbortSignal, _: () => void, onProgress: () => void) =>
      axios.put(url, file, {
        headers,
        signal: attempt,
        onUploadProgress: ({ loaded }) => {
          onProgress()
          report(loaded, file.size)
        },
        responseType: "text",
        transformRequest: [],
        transformResponse: [],
        validateStatus: null,
      })
    const { status, data } = await failUnanswered(signal, send, UPLOAD_TIMEOUT).catch(
      (error: Error) => {
        throw signal.aborted ? signal.reason : new HttpError(error.message)
      },
    )
    return { status, data }
  })

/** The file appears at `path` when it is complete. Rejects for any status other than 200. */
export const downloadFile = ({
  url,
  path,
  onProgress,
}: {
  url: string
  path: string
  onProgress?: OnProgress
}): Cancellable<void> =>
  cancellable(async (signal) => {
    // The browser's cache would keep a second copy, which the client can neither encrypt nor
    // delete.
    const request = (attempt: AbortSignal) =>
      fetch(url, { signal: attempt, cache: "no-store" }).catch((error) => {
        throw signal.aborted ? signal.reason : error
      })
    const response = await repeatUnanswered(signal, request)
    if (response.status !== 200) {
      await response.body?.cancel()
      const message = `Request failed with status code ${response.status}`
      throw new HttpError(message, { status: response.status, data: undefined })
    }
    const reader = response.body!.getReader()
    signal.addEventListener("abort", () => reader.cancel().catch(() => {}))
    const report = tenTimes(onProgress)
    const total = Number(response.headers.get("Content-Length"))
    const file = await createFile(path)
    try {
      let received = 0
      for (let part = await reader.read(); !part.done; part = await reader.read()) {
        received += part.value.length
        await file.write(part.value)
        report(received, total)
      }
      signal.throwIfAborted()
    } catch (error) {
      await file.discard()
      throw error
    }
    await file.finish()
  })

const tenTimes = (onProgress: OnProgress = () => {}) => {
  let reported = 0
  return (done: number, total: number) => {
    const percent = total ? Math.min(Math.floor((done / total) * 100), 100) : 0
    if (Math.floor(percent / 10) <= Math.floor(reported / 10)) return
    reported = percent
    onProgress(percent)
  }
}
