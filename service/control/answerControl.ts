import type { IncomingMessage, ServerResponse } from "node:http"
import { openAccount, resetAccount } from "../actions/accounts.ts"
import { paymentsOf } from "../actions/payments.ts"
import { endPeriod, updateSubscribers } from "../actions/subscriptions.ts"
import { addDevice } from "../endpoints/signIn.ts"
import { readJson, sendJson } from "../http/exchange.ts"
import { asFields, asId, asOptionalText, asText, type Fields } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import { FIRST_VERSION, type Service } from "../service.ts"
import type { Frame } from "../socket/frame.ts"
import type { Subscription } from "../store/commerce.ts"
import type { Account } from "../store/records.ts"
import { addGroup } from "./addGroup.ts"
import { addHistory } from "./addHistory.ts"
import type { Fault } from "./faults.ts"

/**
 * Controls for tests and development, all `POST /control/<name>` with a JSON body. Each affects
 * only the account with the given phone number, so tests can run side by side. Only `publish` takes
 * no phone number.
 */
const CONTROLS: Record<string, (service: Service, phone: string, body: Fields) => unknown> = {
  /** The newest sign-in code of the number. */
  code: ({ codes }, phone) => ({ code: codes.get(phone)?.code }),

  /** Signs in without a code. `name` is set if the account has none yet. */
  "sign-in": (service, phone, { name, password = "password" }) => {
    const account = openAccount(service, phone)
    account.profile.name ??= asOptionalText(name)
    const deviceId = addDevice(service, account, asText(password))
    const token = Buffer.from(`${deviceId}:${password}`).toString("base64")
    return { id: account.id, phone, name: account.profile.name, deviceId, password, token }
  },

  /** Adds a `Fault`. */
  fault: ({ faults }, phone, { phone: _, ...fault }) => faults.add(phone, fault as Fault),

  "clear-faults": ({ faults }, phone) => faults.clear(phone),

  /** Terminates the account's websockets. */
  drop: (service, phone) => service.connections.drop(find(service, phone).id),

  /** Signs the account out on all its devices, as the user can do from another device. */
  "sign-out": (service, phone) => {
    const { id } = find(service, phone)
    const { devices } = service.store
    for (const [deviceId, { accountId }] of devices) if (accountId === id) devices.delete(deviceId)
    service.connections.drop(id)
  },

  /** Sends `frame` to the account unchanged. */
  push: (service, phone, { frame }) =>
    service.connections.tell([find(service, phone).id], () => frame as Frame),

  /**
   * Adds `rooms` rooms with `messages` messages in total to the account, one for each hour until
   * now. `oldest` is the text of the first one.
   */
  history: (service, phone, { rooms = 1000, messages = 100_000, oldest }) => {
    const { store } = service
    const account = find(service, phone)
    addHistory(store, account, Number(rooms), Number(messages), asText(oldest))
  },

  /** Adds a group with this many `members` and returns its id. The account is its creator. */
  group: (service, phone, { name = "Large group", members = 5000 }) => {
    const { id } = addGroup(service.store, find(service, phone), asText(name), Number(members))
    return { id }
  },

  /** Changes the account's subscription in a room: `state`, `currentPeriodEnd`. */
  subscription: (service, phone, { roomId, phone: _, ...changes }) => {
    Object.assign(findSubscription(service, phone, roomId), changes)
    updateSubscribers(service, asId(roomId))
  },

  /** Ends the paid period of the account's subscription in a room now: it is renewed or expires. */
  "end-period": (service, phone, { roomId }) =>
    endPeriod(service, findSubscription(service, phone, roomId)),

  /**
   * Lists everything that the account was charged for. `TEST_CARDS` in this folder lists the cards
   * with which payments fail.
   */
  charges: ({ store }, phone) =>
    paymentsOf(store, { payerId: find({ store }, phone).id }).map(
      ({ type, amount, currency, roomId }) => ({ type, amount, currency, roomId }),
    ),

  /**
   * Publishes a version of the client for everybody, or returns to the first one if the body is
   * empty. Clients only offer it if it has a `url` or if there is a new build to download.
   */
  publish: (service, _, version) => {
    service.version = { ...FIRST_VERSION, ...version }
  },

  /** Resets the account to its first sign-in; its devices stay signed in. */
  reset: (service, phone) => resetAccount(service, find(service, phone)),
}

export const answerControl = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname }: URL,
): Promise<void> => {
  const name = pathname.slice("/control/".length)
  const run = request.method === "POST" && Object.hasOwn(CONTROLS, name) && CONTROLS[name]
  if (!run) throw notFound(`${request.method} ${pathname}`)
  const body = asFields(await readJson(request))
  sendJson(request, response, 200, run(service, asText(body.phone), body) ?? {})
}

const find = ({ store }: Pick<Service, "store">, phone: string): Account => {
  const account = store.accountsByOrigin.get(phone)
  if (!account) throw notFound(`Account ${phone}`)
  return account
}

const findSubscription = (service: Service, phone: string, roomId: unknown): Subscription => {
  const { id } = find(service, phone)
  const subscription = [...service.store.commerce.subscriptions.values()].find(
    (one) => one.subscriberId === id && one.roomId === asId(roomId) && !one.isEnded,
  )
  if (!subscription) throw notFound("Subscription")
  return subscription
}
