/*
 * Takes over websocket upgrades and runs the frames that arrive afterwards. An upgrade is checked
 * for its path, credentials, injected faults and origin of the request before the handshake; then
 * the connection is registered and each message goes to `receive`. That function parses the text,
 * answers keep-alives itself and looks up the handler of other events in `FRAMES`. Whatever a
 * handler throws is answered on the same connection.
 */
import type { IncomingMessage } from "node:http"
import type { Duplex } from "node:stream"
import { setTimeout as sleep } from "node:timers/promises"
import { WebSocketServer } from "ws"
import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { authorize } from "../http/authorize.ts"
import { originOf, toStored } from "../http/exchange.ts"
import { asFields, asOptionalText, asText } from "../http/fields.ts"
import { isAllowedRequest } from "../http/guard.ts"
import { Refusal } from "../http/refusal.ts"
import type { Service } from "../service.ts"
import { now } from "../store/store.ts"
import type { Connection } from "./connections.ts"
import { FRAMES } from "./frames.ts"

const PATH = "/api/v1/ws"

/** Accepts websockets of signed-in devices. The credentials are in the query. */
export const acceptSockets = (service: Service) => {
  // With `noServer` it opens no port and only handles the upgrades passed to it. A message above
  // 1,000,000 bytes makes `ws` close the connection.
  const server = new WebSocketServer({ noServer: true, maxPayload: 1_000_000 })

  return (request: IncomingMessage, socket: Duplex, head: Buffer): void => {
    const origin = originOf(request)
    const { pathname, searchParams } = new URL(request.url ?? "", origin)
    // All other websockets belong to the server that hosts this service.
    if (pathname !== PATH) return
    const device = authorize(
      service.store,
      searchParams.get("login") ?? "",
      searchParams.get("password") ?? "",
    )
    const account = device && service.store.accounts.get(device.accountId)
    // Any fault set for "CONNECT" refuses the connection; its delay, drop and status are not
    // looked at here.
    const isRefused = account && service.faults.forFrame(account.authOrigin, "CONNECT")
    if (!account || isRefused || !isAllowedRequest(request)) {
      // An upgrade comes with a bare socket and no response object, so the answer is written by
      // hand. The empty line ends the headers.
      socket.end("HTTP/1.1 401 Unauthorized\r\nConnection: close\r\n\r\n")
      return
    }
    server.handleUpgrade(request, socket, head, (webSocket) => {
      const connection: Connection = { account, socket: webSocket, origin }
      account.lastSeen = now()
      service.connections.add(connection)
      // Not awaited: while a fault delays one frame, later frames can overtake it.
      webSocket.on("message", (data) => receive(service, connection, String(data)))
      // Only notes the time. `Connections` removes the connection with a listener of its own.
      webSocket.on("close", () => {
        account.lastSeen = now()
      })
      // Without a listener, an "error" event would be thrown and could end the process.
      webSocket.on("error", () => webSocket.terminate())
    })
  }
}

const receive = async (service: Service, connection: Connection, text: string) => {
  const { connections, faults } = service
  // Connected clients send at least the frames that keep the connection alive.
  connection.account.lastSeen = now()
  // Converts the raw text before it is parsed, the counterpart of `fromStored`, which
  // `Connections.send` applies to the finished JSON.
  const frame = parse(toStored(text, connection.origin))
  // Answered before the faults are consulted, so they don't affect keep-alives.
  if (frame.contentType === EventContentType.KEEP_ALIVE) {
    connections.send(connection, { contentType: EventContentType.KEEP_ALIVE, data: "pong" })
    return
  }
  const event = asText(frame.event)
  const requestId = asOptionalText(frame.requestId) ?? undefined
  try {
    const fault = faults.forFrame(connection.account.authOrigin, event)
    // The parts of a fault add up: one with a delay and a status waits first and then refuses.
    if (fault?.delay) await sleep(fault.delay)
    if (fault?.drop) return connection.socket.terminate()
    if (fault?.status) throw new Refusal(fault.status, fault.message ?? "Told to fail")
    // The event comes from the client. Without this check, "toString" would find an inherited
    // function.
    const handle = Object.hasOwn(FRAMES, event) ? FRAMES[event] : undefined
    if (!handle) throw new Refusal(400, `Unknown event ${event}`)
    handle(service, { connection, requestId }, asFields(frame.data))
  } catch (reason) {
    // The client sees the message of a `Refusal`; other errors are logged and reported just as
    // "Failed".
    if (!(reason instanceof Refusal)) console.error(reason)
    connections.send(connection, {
      event: EventType.STATUS,
      contentType: EventContentType.RECEIPT,
      requestId,
      data: { status: "ERROR", message: reason instanceof Refusal ? reason.message : "Failed" },
    })
  }
}

/**
 * Text that can't be read becomes an empty frame instead of an exception.
 */
const parse = (text: string) => {
  try {
    return asFields(JSON.parse(text))
  } catch {
    return {}
  }
}
