import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState, MessageType } from "@/foundation"
import { runAfter } from "@/platform/appState"
import { getServiceTime } from "@/platform/http"
import { isConnected, onConnectionChange } from "@/platform/network"
import type { Api } from "../Api"
import { changeExisting } from "../messages/changeExisting"
import { askService, isUnanswered } from "./reach"
import { selectUnanswered } from "./readOutgoing"
import type { SendingOptions } from "./SendingMethods"

/** Longer than any flight. What is older may be out of place by now: its writer decides. */
const LONGEST_WAIT = 24 * 3_600_000
const BETWEEN_QUESTIONS = 30_000
/** How often a message is tried that gets no answer while the service answers other requests. */
const MOST_TRIES = 2

/** Messages that wait for the service, by their ids. */
type Waiting = Map<string, SendingOptions>

/** By room. Each account has its own: nothing may be sent as somebody else. */
const waitingIn = new WeakMap<DatabaseClient, Map<string, Waiting>>()

/** A new message must not overtake others of its room that wait. */
export const mustWait = ({ socket }: Api, db: DatabaseClient, roomId: string): boolean =>
  !isConnected() || !socket?.connected || Boolean(waitingIn.get(db)?.has(roomId))

/** Sends the message once the service can be reached, after the older ones of its room. */
export const sendLater = (
  api: Api,
  db: DatabaseClient,
  { id, roomId }: { id: string; roomId: string },
  options: SendingOptions,
): void => {
  // Its account was left meanwhile, and sends it when it is opened again.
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
  sendWaiting(api, db, first, () => rooms.delete(roomId))
}

/**
 * Goes on with what was on its way when the client was closed or lost its connection. Nobody knows
 * any more whether the viewer may create topics.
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

/** Only a text that wasn't filed yet chooses its topic by a hashtag. */
export const canNameTopic = ({
  type,
  topicId,
  content,
}: Pick<Message, "type" | "topicId" | "content">): boolean => {
  const isText = type === MessageType.TEXT || type === MessageType.ATTACHMENT
  const original = content?.original
  return isText && (!original || original.topicId === topicId)
}

/** False when the message got no answer, and has to be sent again. */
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
    // Its echo has come where the answer was lost.
    if (db.getById("Message", id)?.uuid) return true
    const state = isUnanswered(failure) ? MessageState.SENDING : MessageState.FAILED
    changeExisting(db, { id, state })
    return state === MessageState.FAILED
  }
}

const sendWaiting = async (
  api: Api,
  db: DatabaseClient,
  waiting: Waiting,
  finish: () => void,
): Promise<void> => {
  // That of this session, which may end meanwhile.
  const { sending } = api
  let tries = 0
  while (db.connected) {
    if (!findOldest(db, waiting)) break
    // Whatever fails here says nothing about the message.
    if (!isConnected() || (await askService(api))) {
      tries = 0
      await nextChance(api)
      continue
    }
    const next = findOldest(db, waiting)
    if (!next) break
    const { id, modified } = next
    const isOutdated = getServiceTime().getTime() - modified.getTime() > LONGEST_WAIT
    tries += 1
    const isDone =
      !isOutdated && (await trySending(api, db, id, { ...waiting.get(id), hasWaited: true }))
    if (!isDone && !isOutdated && tries < MOST_TRIES) continue
    if (!isDone) changeExisting(db, { id, state: MessageState.FAILED })
    tries = 0
    waiting.delete(id)
    sending.delete(id)
  }
  for (const id of waiting.keys()) sending.delete(id)
  finish()
}

const findOldest = (db: DatabaseClient, waiting: Waiting): Message | undefined =>
  [...waiting.keys()]
    .flatMap((id) => db.getById("Message", id) ?? [])
    .filter(({ state }) => state === MessageState.SENDING)
    .sort((one, other) => one.created.getTime() - other.created.getTime())[0]

/** Ends when the service may have come within reach. */
const nextChance = ({ socket }: Api): Promise<void> =>
  new Promise((resolve) => {
    const finish = () => {
      for (const subscription of subscriptions) subscription?.remove()
      timer.cancel()
      resolve()
    }
    const subscriptions = [socket?.addEventListener("open", finish), onConnectionChange(finish)]
    const timer = runAfter(BETWEEN_QUESTIONS, finish)
  })
