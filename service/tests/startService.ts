/*
 * Runs the service behind a real HTTP server on the loopback address and lets tests act as its
 * users. `signIn` obtains credentials through `control` and returns functions bound to that
 * account, whose requests go through `ask` and whose frames arrive through `openSocket`. The
 * counter `people` is shared by the services started from this module, so their phone numbers
 * differ too. Call `stop` when the tests are done.
 */
import { createServer } from "node:http"
import type { AddressInfo } from "node:net"
import { generateVAPIDKeys } from "web-push"
import { WebSocket } from "ws"
import { createService } from "../createService.ts"

// biome-ignore lint/suspicious/noExplicitAny: tests read replies and frames of every shape.
type Data = any

type Options = { body?: unknown; headers?: Record<string, string> }

/** Starts a separate service on a free port. */
export const startService = async () => {
  const lines: string[] = []
  const service = createService(generateVAPIDKeys(), (line) => lines.push(line))
  const server = createServer((request, response) =>
    service.handle(request, response, () => response.writeHead(404).end("not the service's")),
  )
  server.on("upgrade", service.upgrade)
  // Port 0 lets the system choose, so the address can be read only after listening has begun.
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve))
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`

  const ask = async (request: string, { body, headers }: Options = {}) => {
    const [method, path] = request.split(" ")
    const response = await fetch(address + path, {
      method,
      headers,
      body: body === undefined ? undefined : JSON.stringify(body),
    })
    const text = await response.text()
    // An empty reply gives undefined, because JSON.parse would throw on an empty text.
    return { status: response.status, data: (text ? JSON.parse(text) : undefined) as Data }
  }

  const control = async (name: string, body: unknown) =>
    (await ask(`POST /control/${name}`, { body })).data

  /** Signs in a new user. */
  const signIn = async (name: string) => {
    // Counted before the first await, so that parallel sign-ins get different numbers: the first
    // is +4915100000001.
    people += 1
    const phone = `+49151${String(people).padStart(8, "0")}`
    const { id, token, deviceId, password } = await control("sign-in", { phone, name })
    const headers = { Authorization: `Basic ${token}` }
    // Only the first space is replaced: "GET /v1/rooms" becomes "GET /api/v1/rooms".
    const askAs = (request: string, body?: unknown) =>
      ask(request.replace(" ", " /api"), { body, headers })
    const get = async (request: string, body?: unknown) => (await askAs(request, body)).data
    const connect = () => openSocket(`${address}/api/v1/ws?login=${deviceId}&password=${password}`)
    return { id, phone, ask: askAs, get, connect }
  }

  return { address, lines, ask, control, signIn, stop: () => server.close() }
}

let people = 0

/** A websocket that keeps received frames, so that tests can wait for them at any time. */
const openSocket = async (address: string) => {
  const socket = new WebSocket(address)
  const frames: Data[] = []
  let notify = () => {}
  // Listens before the socket opens, so that a frame sent at once is kept.
  socket.on("message", (text) => {
    frames.push(JSON.parse(String(text)))
    notify()
  })
  await new Promise((resolve, reject) => socket.once("open", resolve).once("error", reject))

  return {
    send: (event: string, contentType: string, data: unknown, requestId?: string) =>
      socket.send(JSON.stringify({ event, contentType, requestId, data })),
    /** Removes and returns the first frame of that event; waits until there is one. */
    next: async (event: string): Promise<Data> => {
      for (;;) {
        const index = frames.findIndex((frame) => frame.event === event)
        if (index >= 0) return frames.splice(index, 1)[0]
        // A frame of another event also wakes this, hence the loop. `notify` holds one waiter, so
        // await one `next` at a time per socket.
        await new Promise<void>((resolve) => {
          notify = resolve
        })
      }
    },
    frames,
    closed: new Promise((resolve) => socket.once("close", resolve)),
  }
}
