/*
 * Tests uploads and downloads over real requests to a test service, including refusals,
 * cancelling, broken connections and silence. Each test signs in and gets its own upload slot,
 * whose `preSignedUrl` takes the file and whose `url` gives it back. Tests that download therefore
 * upload first, unless they expect a refusal.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { isUnanswered } from "@/platform/http"
import {
  deleteFile,
  downloadFile,
  fileExists,
  listFolder,
  mediaDirectory,
  readFile,
  uploadFile,
  writeFile,
} from "."

type Slot = { url: string; contentType: string; preSignedUrl: string }

const path = `${mediaDirectory}/clip.bin`
const target = `${mediaDirectory}/copy.bin`
/**
 * 65,536 bytes is the most that one call of `getRandomValues` fills. The file repeats them 64
 * times, which makes 4 MiB.
 */
const content = crypto.getRandomValues(new Uint8Array(65_536))
const phone = "+4915110001000"
let slot: Slot

beforeAll(async () => {
  await deleteFile(mediaDirectory)
  await writeFile(path, new Blob(Array(64).fill(content)))
})
beforeEach(async () => {
  const { token } = await ask("POST", "/control/sign-in", { phone })
  slot = await ask("GET", "/api/v1/upload/temp?fileName=clip.bin", undefined, token)
})
afterEach(async () => {
  // Real timers and the real `fetch` have to be back before the request below.
  vi.useRealTimers()
  vi.restoreAllMocks()
  await ask("POST", "/control/clear-faults", { phone })
  await deleteFile(target)
})

const ask = async (method: string, address: string, body?: unknown, token = "") => {
  const headers = { Authorization: `Basic ${token}` }
  // Without a body, `JSON.stringify` returns `undefined`, which `fetch` needs for GET: it rejects
  // a GET request that has a body.
  return (await fetch(address, { method, headers, body: JSON.stringify(body) })).json()
}

const upload = (onProgress?: (percent: number) => void) =>
  uploadFile({
    path,
    url: slot.preSignedUrl,
    headers: { "Content-Type": slot.contentType },
    onProgress,
  })

test("a file reaches the service and comes back whole", async () => {
  const sent: number[] = []
  const received: number[] = []
  expect(await upload((percent) => sent.push(percent))).toEqual({ status: 200, data: "" })
  await downloadFile({ url: slot.url, path: target, onProgress: (part) => received.push(part) })
  const back = new Uint8Array(await (await readFile(target)).arrayBuffer())
  expect(back.length).toBe(64 * content.length)
  // Every block is the same, so comparing the last one shows that the end arrived intact and in
  // step.
  expect(back.subarray(-content.length)).toEqual(content)
  for (const reports of [sent, received]) {
    expect(reports.at(-1)).toBe(100)
    // Progress has to be reported in coarse steps, not for every chunk that passes.
    expect(reports.length).toBeLessThanOrEqual(10)
  }
})

test("a refused upload returns the reply, a refused download leaves no file", async () => {
  // A refused upload resolves with the status and the body, whereas a refused download rejects.
  const refused = await uploadFile({ path, url: `${slot.url}?signature=wrong` })
  expect(refused.status).toBe(403)
  expect(JSON.parse(refused.data).message).toBe("This address takes no upload")
  await expect(downloadFile({ url: `${slot.url}x`, path: target })).rejects.toMatchObject({
    message: "Request failed with status code 404",
    response: { status: 404 },
  })
  expect(await fileExists(target)).toBe(false)
})

/** Breaks every request, because browsers retry by themselves when a connection ends early. */
const breakAll = (method: string) =>
  ask("POST", "/control/fault", { phone, request: `${method} /files/*`, drop: true })

test("an upload that is cancelled or breaks half-way fails", async () => {
  // The callback may use `cancelled` because progress is reported only after `upload` has
  // returned. `cancel` exists on that returned object, not on promises derived from it.
  const cancelled = upload(() => cancelled.cancel())
  await expect(cancelled).rejects.toThrow("canceled")
  await breakAll("PUT")
  await expect(upload()).rejects.toThrow("Network Error")
})

test("a download that is cancelled or breaks half-way leaves nothing", async () => {
  await upload()
  const download = (onProgress?: () => void) =>
    downloadFile({ url: slot.url, path: target, onProgress })
  const cancelled = download(() => cancelled.cancel())
  await expect(cancelled).rejects.toThrow("canceled")
  await breakAll("GET")
  await expect(download()).rejects.toThrow("network error")
  expect(await fileExists(target)).toBe(false)
  // The page's own temporary folder stays for later files, so only its content has to be gone.
  const [temporary] = await listFolder(`${mediaDirectory}/temporary`)
  expect(await listFolder(`${mediaDirectory}/temporary/${temporary}`)).toEqual([])
})

test("a download that gets no answer begins again", async () => {
  await upload()
  // The first request stays pending until its signal is aborted, as with a silent server. Later
  // calls reach the real `fetch`.
  const request = vi.spyOn(window, "fetch").mockImplementationOnce(
    (_, options) =>
      new Promise((_, reject) => {
        options?.signal?.addEventListener("abort", () => reject(new DOMException("", "AbortError")))
      }),
  )
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  const download = downloadFile({ url: slot.url, path: target })
  // The request starts after some asynchronous steps, so wait for it before moving the clock.
  await vi.waitFor(() => expect(request).toHaveBeenCalledOnce())
  vi.advanceTimersByTime(10_000)
  await download
  expect(request).toHaveBeenCalledTimes(2)
})

test("an upload only ends without an answer when it no longer makes progress", async () => {
  // Nothing is really sent, so the only progress events are those dispatched below. `abort` is
  // merely observed and still does its work.
  const send = vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(() => {})
  const abort = vi.spyOn(XMLHttpRequest.prototype, "abort")
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  // The handler is attached at once, so that the rejection isn't unhandled while the clock is
  // moved. It turns the error into a plain value.
  const failure = upload().catch((error) => error)
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  const request = send.mock.contexts[0] as XMLHttpRequest
  // The three waits add up to 870 seconds, but each ends with progress. A limit on the total time
  // would abort here; a limit on silence does so only after the 301 seconds that follow.
  for (const loaded of [1, 2, 3]) {
    vi.advanceTimersByTime(290_000)
    request.upload.dispatchEvent(new ProgressEvent("progress", { loaded }))
  }
  expect(abort).not.toHaveBeenCalled()
  vi.advanceTimersByTime(301_000)
  expect(isUnanswered(await failure)).toBe(true)
})
