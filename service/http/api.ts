/*
 * Leads an API request through routing, sign-in, body parsing and an optional fault to its JSON
 * reply. Handlers return values or throw, and `answerApi` lets refusals reject its promise, so its
 * caller has to turn them into replies.
 */
import type { IncomingMessage, ServerResponse } from "node:http"
import { setTimeout as sleep } from "node:timers/promises"
import { endpoints } from "../endpoints/index.ts"
import type { Service } from "../service.ts"
import { GUEST } from "../store/accounts.ts"
import type { Device } from "../store/records.ts"
import { authorize, readCredentials } from "./authorize.ts"
import { readJson, sendJson } from "./exchange.ts"
import { asFields, asText } from "./fields.ts"
import { notFound, Refusal } from "./refusal.ts"
import { createRouter, isForGuests, type Route } from "./router.ts"

const route = createRouter(...endpoints)

/** Answers one request below "/api". */
export const answerApi = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname, searchParams: query }: URL,
): Promise<void> => {
  const path = pathname.slice("/api".length)
  const found = route(request.method ?? "", path)
  // Runs before the body is read, so a request refused here costs no parsing. An unknown path
  // isn't refused until `carryOut`: without sign-in it gives 401 instead of 404, except below the
  // open paths.
  const device = identify(service, request, path, found)
  const account = (device && service.store.accounts.get(device.accountId)) ?? GUEST
  const body = asFields(await readJson(request))
  // During sign-in there is no account yet, but the body contains the phone number.
  const phone = account.authOrigin || asText(body.authOrigin)
  const fault = service.faults.forRequest(phone, `${request.method} ${path}`)
  const carryOut = () => {
    if (!found) throw notFound(`${request.method} ${path}`)
    const { handle, params } = found
    return handle({ service, account, device, params, query, body })
  }
  // A fault that is carried out lets the handler take effect before the delay, the drop or the
  // error, and the kept `reply` spares a second run at the end. Otherwise a drop or an error
  // status means that the handler doesn't run.
  const reply = fault?.isCarriedOut && (await carryOut())
  if (fault?.delay) await sleep(fault.delay)
  if (fault?.drop) {
    request.socket.destroy()
    return
  }
  if (fault?.status && fault.body !== undefined) {
    response.writeHead(fault.status, { "Content-Type": "text/html" }).end(fault.body)
    return
  }
  if (fault?.status) throw new Refusal(fault.status, fault.message ?? "Told to fail")
  sendJson(request, response, 200, fault?.isCarriedOut ? reply : await carryOut())
}

/** Guests have no device. */
const identify = (
  { store }: Service,
  { headers }: IncomingMessage,
  path: string,
  found: Route | undefined,
): Device | undefined => {
  const credentials = readCredentials(headers.authorization)
  const device = credentials && authorize(store, ...credentials)
  if (device) return device
  const isOpen = /^\/(v\d\/registration|v\d\/public|zek)\//.test(path)
  // Credentials that are present but wrong are refused even on guest endpoints; only the open
  // paths ignore them.
  if (isOpen || (!credentials && found && isForGuests(found.handle))) return undefined
  throw new Refusal(401, "Sign in first")
}
