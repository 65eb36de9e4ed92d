import type { IncomingMessage } from "node:http"

/**
 * Allows requests from this machine only, and in a browser only from the client's own pages. This
 * stops pages of other sites, even if their host name resolves to this machine.
 */
export const isAllowedRequest = ({ headers, socket, method }: IncomingMessage): boolean => {
  if (!LOOPBACK_ADDRESS.test(socket.remoteAddress ?? "")) return false
  if (!LOOPBACK_HOST.test(headers.host ?? "")) return false
  if (headers.origin !== undefined) return headers.origin === `http://${headers.host}`
  const site = headers["sec-fetch-site"]
  return (
    site === undefined ||
    site === "same-origin" ||
    site === "none" ||
    (method === "GET" && headers["sec-fetch-mode"] === "navigate")
  )
}

const LOOPBACK_ADDRESS = /^(::ffff:)?127\.|^::1$/
const LOOPBACK_HOST = /^((.+\.)?localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i
