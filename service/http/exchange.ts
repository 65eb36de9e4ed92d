/*
 * Reads request bodies and writes JSON replies, swapping the request's origin for a fixed
 * placeholder on the way in and back on the way out. The swap works on the whole JSON text, so it
 * reaches addresses at any depth.
 */
import type { IncomingMessage, ServerResponse } from "node:http"
import { Refusal } from "./refusal.ts"

/**
 * Placeholder for this service's origin in stored addresses. Each reply replaces it with the origin
 * of the request, so links work under every host name.
 */
export const STORED_ORIGIN = "http://service.invalid"

export const originOf = (request: IncomingMessage): string => `http://${request.headers.host}`

export const toStored = (text: string, origin: string): string =>
  text.replaceAll(`${origin}/`, `${STORED_ORIGIN}/`)

export const fromStored = (text: string, origin: string): string =>
  text.replaceAll(`${STORED_ORIGIN}/`, `${origin}/`)

export const readBody = async (request: IncomingMessage, limit: number): Promise<Buffer> => {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    // Checked before the chunk is kept, so no more than `limit` bytes are collected; a body of
    // exactly `limit` passes.
    if (size > limit) throw new Refusal(413, "The body is too large")
    chunks.push(chunk)
  }
  return Buffer.concat(chunks)
}

export const readJson = async (request: IncomingMessage): Promise<unknown> => {
  const text = (await readBody(request, 10_000_000)).toString()
  if (!text) return undefined
  try {
    return JSON.parse(toStored(text, originOf(request)))
  } catch {
    throw new Refusal(400, "The body is not JSON")
  }
}

export const sendJson = (
  request: IncomingMessage,
  response: ServerResponse,
  status: number,
  value: unknown,
): void => {
  response.statusCode = status
  response.setHeader("Cache-Control", "no-store")
  // `JSON.stringify` gives no text for `undefined`, and `fromStored` would fail on that. A `null`
  // is still sent as JSON.
  if (value === undefined) {
    response.end()
    return
  }
  response.setHeader("Content-Type", "application/json; charset=utf-8")
  response.end(fromStored(JSON.stringify(value), originOf(request)))
}

export const sendRefusal = (
  request: IncomingMessage,
  response: ServerResponse,
  reason: unknown,
): void => {
  // The client has already disconnected.
  if (response.destroyed) return
  // Unexpected errors go out as 500 with their text as the message, and are logged below.
  const { status, error, message, details } =
    reason instanceof Refusal ? reason : new Refusal(500, `${reason}`)
  if (!(reason instanceof Refusal)) console.error(reason)
  sendJson(request, response, status, { status, error, message, ...details })
}
