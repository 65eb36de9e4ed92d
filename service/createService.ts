import type { IncomingMessage, ServerResponse } from "node:http"
import type { Duplex } from "node:stream"

type Next = () => void

/** Answers the client's requests and websockets; hands everything else on. */
export const createService = () => ({
  handle: (_request: IncomingMessage, _response: ServerResponse, next: Next) => next(),
  upgrade: (_request: IncomingMessage, _socket: Duplex, _head: Buffer) => {},
})
