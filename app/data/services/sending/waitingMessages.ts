import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState, MessageType } from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { isConnected } from "@/platform/network"
import type { Api } from "../Api"
import { askService, isUnanswered, nextChance } from "../session/reach"
import { changeExisting } from "./changeExisting"
import { selectUnanswered } from "./outgoingMessages"
import type { SendingOptions } from "./types"

/**
 * In ms. Messages that have waited longer fail, because they may be outdated. The user can send
 * them again. A day is enough for a long flight without a network.
 */
const MAX_WAIT = 24 * 3_600_000
/** In ms. How often to ask whether the service answers again. */
const RETRY_INTERVAL = 30_000
/** How often to try a message that gets no answer although the service answers other requests. */
const MAX_ATTEMPTS = 2

/** The messages that wait for the service, by their ids. */
type Waiting = Map<string, SendingOptions>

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
  options: SendingOptions,
): void => {
  // The viewer has left the account. The message is sent when the account is opened again.
  if (!db.connected) return
  const rooms = waitingIn.get(db) ?? new Map<string, Waiting>()
  waitingIn.set(db, rooms)
  const waiting = rooms.get(roomId)
  api.sending.add(id)
  if (waiting) {
    waiting.set(id, options)
    return
  }
  const first = new Map([[id, options]])
  rooms.set(roomId, first)
  sendWaiting(api, db, { roomId, waiting: first }, () => rooms.delete(roomId))
}

/**
 * Continues to send the messages that were interrupted when the client was closed or lost the
 * connection. It is not stored whether the viewer may create topics, so none are created for these
 * messages.
 */
export const resumeSending = (api: Api): void => {
  const { db, sending } = api
  const unanswered = selectUnanswered(api).map(({ id }) => ({ id, state: MessageState.SENDING }))
  if (unanswered.length) db.safeSave("Message", unanswered)
  const messages = db.getCollection("Message").filtered("state == $0", MessageState.SENDING)
  for (const message of messages.snapshot()) {
    const options = { maybeCreateTopic: canNameTopic(message), isAddTopicRestricted: true }
    if (!sending.has(message.id)) sendLater(api, db, message, options)
  }
}

/**
 * Whether a hashtag may still choose the topic of a message. A forwarded or quoted message already
 * has its topic.
 */
export const canNameTopic = ({
  type,
  topicId,
  content,
}: Pick<Message, "type" | "topicId" | "content">): boolean => {
  const isText = type === MessageType.TEXT || type === MessageType.ATTACHMENT
  const original = content?.original
  return isText && (!original?.topicId || original.topicId === topicId)
}

/** Resolves with false if there was no answer and the message has to be sent again. */
export const trySending = async (
  api: Api,
  db: DatabaseClient,
  id: string,
  options?: SendingOptions,
): Promise<boolean> => {
  if (!db.connected) return true
  try {
    await api.handleMassageSending({ id }, options)()
    return true
  } catch (failure) {
    // The message has reached the service, which sent it back as an event. Only the answer was
    // lost.
    if (db.getById("Message", id)?.uuid) return true
    const state = isUnanswered(failure) ? MessageState.SENDING : MessageState.FAILED
    changeExisting(db, { id, state })
    return state === MessageState.FAILED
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
    const isDone =
      !isOutdated && (await trySending(api, db, id, { ...waiting.get(id), hasWaited: true }))
    if (!isDone && !isOutdated && tries < MAX_ATTEMPTS) continue
    if (!isDone) changeExisting(db, { id, state: MessageState.FAILED })
    tries = 0
    waiting.delete(id)
    sending.delete(id)
  }
  for (const id of waiting.keys()) sending.delete(id)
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
    // Their topic is already chosen.
    waiting.set(id, { maybeCreateTopic: false })
    api.sending.add(id)
  }
}

const findOldest = (db: DatabaseClient, waiting: Waiting): Message | undefined =>
  [...waiting.keys()]
    .flatMap((id) => db.getById("Message", id) ?? [])
    .filter(({ state }) => state === MessageState.SENDING)
    .sort((one, other) => one.created.getTime() - other.created.getTime())[0]
