/*
 * Builds the state object that HTTP handlers, websockets and a timer share, and returns the two
 * functions through which a server passes requests and upgrades to it. A request is routed by the
 * first segment of its path, then checked by the guard, then handed to one handler. Whatever the
 * guard or the handler throws is turned into a refusal in a single place. Each call creates a
 * state of its own, so two services share no accounts or faults.
 */
import type { IncomingMessage, ServerResponse } from "node:http"
import { sendDueReminders } from "./actions/reminders.ts"
import { endDuePeriods } from "./actions/subscriptions.ts"
import { answerCardProvider } from "./cardProvider.ts"
import { settleCommunity } from "./community/settle.ts"
import { answerControl } from "./control/answerControl.ts"
import { Faults } from "./control/faults.ts"
import { answerLink } from "./endpoints/links.ts"
import { answerFiles } from "./files/answerFiles.ts"
import { answerApi } from "./http/api.ts"
import { originOf, sendRefusal } from "./http/exchange.ts"
import { isAllowedRequest } from "./http/guard.ts"
import { forbidden } from "./http/refusal.ts"
import { answerPages } from "./pages.ts"
import type { PushKeys } from "./push/keys.ts"
import { FIRST_VERSION, type Service } from "./service.ts"
import { acceptSockets } from "./socket/accept.ts"
import { Connections } from "./socket/connections.ts"
import { Store } from "./store/store.ts"

type Next = () => void

type Answer = (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => void | Promise<void>

/** Request handlers by the first segment of the path. */
const ANSWERS = new Map<string | undefined, Answer>([
  ["api", answerApi],
  ["card-provider", answerCardProvider],
  ["control", answerControl],
  ["files", answerFiles],
  ["pages", answerPages],
  ["v1", answerLink],
])

/**
 * Creates the local service. It answers the client's requests and websockets, and passes all other
 * requests to `next`.
 */
export const createService = (
  pushKeys: PushKeys,
  announce: (line: string) => void = () => {},
  isMedical = false,
) => {
  const service: Service = {
    store: new Store(),
    connections: new Connections(),
    codes: new Map(),
    zekUsers: new Map(),
    files: new Map(),
    faults: new Faults(),
    pushKeys,
    isMedical,
    version: FIRST_VERSION,
    announce,
  }
  settleCommunity(service.store)
  // The first run comes a minute after the start. `unref` keeps this timer from holding the
  // process open by itself.
  setInterval(() => {
    endDuePeriods(service)
    sendDueReminders(service)
  }, 60_000).unref()
  return {
    handle: async (request: IncomingMessage, response: ServerResponse, next: Next) => {
      // The path starts with a slash, so index 0 is empty: "/v1/url" gives "v1".
      const answer = ANSWERS.get(request.url?.split("/")[1])
      if (!answer) return next()
      try {
        if (!isAllowedRequest(request)) throw forbidden("Only the client on this machine may ask")
        // Without `await`, the rejection of an asynchronous handler would escape the `catch`
        // below.
        await answer(service, request, response, new URL(request.url ?? "", originOf(request)))
      } catch (reason) {
        sendRefusal(request, response, reason)
      }
    },
    upgrade: acceptSockets(service),
  }
}
