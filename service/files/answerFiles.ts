/*
 * Receives and sends files that are held in memory, in a map from path to slot. A PUT fills an
 * existing slot and must carry its key as `signature`. GET and HEAD send the slot's content, or
 * let `makeFile` generate it for certain paths. Before any of this, a configured fault can delay
 * the request, fail it or cut the connection.
 */
import { createHash, timingSafeEqual } from "node:crypto"
import type { IncomingMessage, ServerResponse } from "node:http"
import { setTimeout as sleep } from "node:timers/promises"
import { readBody } from "../http/exchange.ts"
import { forbidden, notFound, Refusal } from "../http/refusal.ts"
import type { Service } from "../service.ts"
import { drawPicture } from "./drawPicture.ts"
import { soundOfVoice } from "./soundOfVoice.ts"
import { isMedia, typeOfFile } from "./types.ts"

/**
 * Uploaded files by path, with the phone number of the uploader. `content` is missing until the
 * upload.
 */
export type Files = Map<string, { key: string; phone?: string; content?: Buffer }>

const MOST_BYTES = 512_000_000

/**
 * Answers requests below "/files": uploaded files, and the generated ones of the simulated people.
 */
export const answerFiles = async (
  { files, faults }: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname, searchParams }: URL,
): Promise<void> => {
  const slot = files.get(pathname)
  const fault = faults.forRequest(slot?.phone ?? "", `${request.method} ${pathname}`)
  // A delay can be combined with the other faults, since it only postpones them. If both are set,
  // a status wins over a drop.
  if (fault?.delay) await sleep(fault.delay)
  if (fault?.status) throw new Refusal(fault.status, fault.message ?? "Told to fail")
  if (fault?.drop) {
    await breakHalfWay(request, response, slot?.content)
    return
  }
  if (request.method === "PUT") {
    // The key is checked before the body is read, so a refused upload isn't collected in memory.
    if (!slot || !isSame(slot.key, searchParams.get("signature") ?? ""))
      throw forbidden("This address takes no upload")
    slot.content = await readBody(request, MOST_BYTES)
    response.end()
    return
  }
  // A slot still waiting for its upload has no content. `makeFile` knows no such path either, so
  // the request ends as not found.
  const content = slot?.content ?? makeFile(files, pathname)
  if (!content || (request.method !== "GET" && request.method !== "HEAD")) throw notFound("File")
  sendFile(request, response, pathname, content)
}

const breakHalfWay = async (
  request: IncomingMessage,
  response: ServerResponse,
  content: Buffer = Buffer.alloc(0),
) => {
  const { socket, headers } = request
  // For an upload of 1000 bytes this starts at 500, and the loop stops at the chunk that brings it
  // to 0 or below. A request without a body skips the loop.
  let left = Number(headers["content-length"] ?? 0) / 2
  for await (const chunk of request) {
    left -= chunk.length
    if (left <= 0) break
  }
  if (request.method === "PUT") {
    socket.destroy()
    return
  }
  // Announces the full length but sends half, so the client can tell that the transfer broke off.
  // Of 3 bytes, 1 is sent. The socket is destroyed in the callback, because doing it at once could
  // lose that half too.
  response.setHeader("Content-Length", content.length)
  response.write(content.subarray(0, content.length / 2), () => socket.destroy())
}

/**
 * `timingSafeEqual` throws if the lengths differ, so both texts are hashed to 32 bytes first.
 */
const isSame = (expected: string, given: string) =>
  timingSafeEqual(...([expected, given].map(digest) as [Buffer, Buffer]))

const digest = (text: string) => createHash("sha256").update(text).digest()

/** Generates a picture or a sound on its first request. */
const makeFile = (files: Files, pathname: string): Buffer | undefined => {
  // The extension is required but dropped: "/files/voices/a-1.ogg" gives the kind "voices" and the
  // name "a-1".
  const [, kind, name] = /^\/files\/(pictures|voices)\/([\w-]+)\.\w+$/.exec(pathname) ?? []
  let content: Buffer | undefined
  if (pathname === "/files/locked-video.jpg") content = drawPicture("locked")
  else if (kind === "pictures" && name) content = drawPicture(name)
  else if (kind === "voices" && name) content = soundOfVoice(name)
  if (content) files.set(pathname, { key: "", content })
  return content
}

const sendFile = (
  request: IncomingMessage,
  response: ServerResponse,
  pathname: string,
  content: Buffer,
) => {
  const name = pathname.slice(pathname.lastIndexOf("/") + 1)
  // A PNG has these letters in its second to fourth byte. They outrank the extension, since
  // "locked-video.jpg" is drawn as a PNG.
  const type = content.subarray(1, 4).toString() === "PNG" ? "image/png" : typeOfFile(name)
  // Uploaded files share the client's origin, so the browser must never run them as scripts.
  response.setHeader("X-Content-Type-Options", "nosniff")
  response.setHeader("Content-Security-Policy", "sandbox; default-src 'none'")
  const disposition = isMedia(type) ? "inline" : "attachment"
  // The name comes from the URL path and is still percent-encoded, which is the form `filename*`
  // takes.
  response.setHeader("Content-Disposition", `${disposition}; filename*=UTF-8''${name}`)
  response.setHeader("Content-Type", type)
  response.setHeader("Accept-Ranges", "bytes")
  response.setHeader("Cache-Control", "private, max-age=3600")

  const range = readRange(request.headers.range, content.length)
  if (range === "unsatisfiable") {
    response.writeHead(416, { "Content-Range": `bytes */${content.length}` }).end()
    return
  }
  // `end` is inclusive, as in Content-Range, hence the `end + 1` below. An empty file gives -1 and
  // so an empty part.
  const { start, end } = range ?? { start: 0, end: content.length - 1 }
  if (range) {
    response.statusCode = 206
    response.setHeader("Content-Range", `bytes ${start}-${end}/${content.length}`)
  }
  const part = content.subarray(start, end + 1)
  response.setHeader("Content-Length", part.length)
  response.end(request.method === "HEAD" ? undefined : part)
}

/** Media players request a single range. Requests for several get the whole file. */
const readRange = (header: string | undefined, size: number) => {
  const [, from = "", to = ""] = /^bytes=(\d*)-(\d*)$/.exec(header ?? "") ?? []
  if (!from && !to) return undefined
  // With a size of 1000, "bytes=200-" gives 200 to 999, "bytes=-300" gives 700 to 999, and
  // "bytes=900-5000" is cut to 900 to 999. "bytes=1000-" starts behind the last byte and is
  // unsatisfiable.
  const start = from ? Number(from) : Math.max(size - Number(to), 0)
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start > end || start >= size ? "unsatisfiable" : { start, end }
}
