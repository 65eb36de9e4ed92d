import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState, SendingFailure } from "@/foundation"
import { getServiceTime, isUnanswered } from "@/platform/http"
import { isConnected } from "@/platform/network"
import type { Api } from "../Api"
import { askService, nextChance } from "../session/reach"
import { changeExisting } from "./changeExisting"
import { failMessage, failRefused, reasonOf } from "./failMessage"
import { selectUnanswered } from "./outgoingMessages"

/**
 * In ms. Messages that have waited longer fail, because they may be outdated. The user can send
 * them again. A day is enough for a long flight without a network.
 */
const MAX_WAIT = 24 * 3_600_000
/** In ms. How often to ask whether the service answers again. */
const RETRY_INTERVAL = 30_000
/** How often to try a message that gets no answer although the service answers other requests. */
const MAX_ATTEMPTS = 2

/** The ids of messages that wait for the service. */
type Waiting = Set<string>

/**
 * The waiting messages by room. They are separate for each account, so that they are never sent
 * with another account.
 */
const waitingIn = new WeakMap<DatabaseClient, Map<string, Waiting>>()

/**
 * Whether a new message has to wait: without a connection, or while older messages of the room are
 * waiting.
 */
export const mustWait = ({ socket }: Api, db: DatabaseClient, roomId: string): boolean =>
  !isConnected() || !socket?.connected || Boolean(waitingIn.get(db)?.has(roomId))

/** Sends the message as soon as the service can be reached, after the older ones of the room. */
export const sendLater = (
  api: Api,
  db: DatabaseClient,
  { id, roomId }: { id: string; roomId: string },
): void => {
  // The viewer has left the account. The message is sent when the account is opened again.
  if (!db.connected) return
  const rooms = waitingIn.get(db) ?? new Map<string, Waiting>()
  waitingIn.set(db, rooms)
  const waiting = rooms.get(roomId)
  api.sending.add(id)
  if (waiting) {
    waiting.add(id)
    return
  }
  const first = new Set([id])
  rooms.set(roomId, first)
  sendWaiting(api, db, { roomId, waiting: first }, () => rooms.delete(roomId))
}

/**
 * Continues to send the messages that were interrupted when the client was closed or lost the
 * connection.
 */
export const resumeSending = (api: Api): void => {
  const { db, sending } = api
  const unanswered = selectUnanswered(api).map(({ id }) => ({ id, state: MessageState.SENDING }))
  if (unanswered.length) db.safeSave("Message", unanswered)
  const messages = db.getCollection("Message").filtered("state == $0", MessageState.SENDING)
  for (const message of messages.snapshot())
    if (!sending.has(message.id)) sendLater(api, db, message)
}

/** Resolves with false if there was no answer and the message has to be sent again. */
export const trySending = async (api: Api, db: DatabaseClient, id: string): Promise<boolean> => {
  if (!db.connected) return true
  try {
    await api.handleMassageSending({ id })()
    return true
  } catch (failure) {
    // The message has reached the service, which sent it back as an event. Only the answer was
    // lost.
    if (db.getById("Message", id)?.uuid) return true
    if (isUnanswered(failure)) {
      changeExisting(db, { id, state: MessageState.SENDING })
      return false
    }
    failRefused(api, db, id, reasonOf(failure))
    return true
  }
}

const sendWaiting = async (
  api: Api,
  db: DatabaseClient,
  { roomId, waiting }: { roomId: string; waiting: Waiting },
  finish: () => void,
): Promise<void> => {
  // Keep the set of this session: after the session has ended, `api.sending` is a new one.
  const { sending } = api
  let tries = 0
  while (db.connected) {
    if (!findOldest(db, waiting)) break
    // Wait while the service doesn't answer. This must not count as a failed attempt to send the
    // message.
    if (!isConnected() || (await askService(api))) {
      tries = 0
      await nextChance(api, RETRY_INTERVAL)
      continue
    }
    takeBackUnanswered(api, db, { roomId, waiting })
    const next = findOldest(db, waiting)
    if (!next) break
    const { id, modified } = next
    const isOutdated = getServiceTime().getTime() - modified.getTime() > MAX_WAIT
    tries += 1
    if (isOutdated) failMessage(db, id, SendingFailure.OUTDATED)
    else if (!(await trySending(api, db, id))) {
      if (tries < MAX_ATTEMPTS) continue
      failMessage(db, id, SendingFailure.NO_ANSWER)
    }
    tries = 0
    waiting.delete(id)
    sending.delete(id)
  }
  for (const id of waiting) sending.delete(id)
  finish()
}

/**
 * Without a websocket, messages are sent with requests. Messages that got no answer over the lost
 * websocket have to be sent again before them, or the order would change.
 */
const takeBackUnanswered = (
  api: Api,
  db: DatabaseClient,
  { roomId, waiting }: { roomId: string; waiting: Waiting },
): void => {
  if (!db.connected || api.socket?.connected) return
  for (const { id } of selectUnanswered(api).filter((message) => message.roomId === roomId)) {
    changeExisting(db, { id, state: MessageState.SENDING })
    waiting.add(id)
    api.sending.add(id)
  }
}

const findOldest = (db: DatabaseClient, waiting: Waiting): Message | undefined =>
  [...waiting]
    .flatMap((id) => db.getById("Message", id) ?? [])
    .filter(({ state }) => state === MessageState.SENDING)
    .sort((one, other) => one.created.getTime() - other.created.getTime())[0]
