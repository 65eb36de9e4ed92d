import type { IncomingMessage } from "node:http"

/**
 * Only this machine, and in a browser only the client's own pages, may talk to the service: neither
 * a page of another site nor one that let its name point here.
 */
export const isWelcome = ({ headers, socket, method }: IncomingMessage): boolean => {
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
