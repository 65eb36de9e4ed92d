/*
 * Lets simulated people react to what others do, after a short delay. A message makes one
 * simulated member read it and then reply with a text chosen by the kind of message; an invitation
 * makes the invited person join. Both run on timers, so the state of the room is checked again
 * when they fire.
 */
import { EventType, MessageType, RoomType } from "../../app/foundation/constants/enums.ts"
import { newMessage } from "../actions/notices.ts"
import { joinRoom } from "../actions/rooms.ts"
import { tellMessage } from "../actions/tell.ts"
import type { Service } from "../service.ts"
import type { Account, Message, Room } from "../store/records.ts"
import { now } from "../store/store.ts"
import { ANSWERS } from "./script.ts"

const READS_AFTER = 500
const ANSWERS_AFTER = 1800

/** Simulated people answer in direct and support rooms, and elsewhere when they are mentioned. */
export const answerSoon = (service: Service, room: Room, message: Message): void => {
  const { store } = service
  const isPersonal = room.type === RoomType.DIRECT || room.type === RoomType.SUPPORT
  // Only the first match reacts, in the order of the members, even when several are mentioned.
  // Mentions are strings, hence the conversion, and ids without an account drop out.
  const [person] = room.members
    .filter((id) => id !== message.creatorId)
    .filter((id) => isPersonal || message.mentions.includes(String(id)))
    .flatMap((id) => store.accounts.get(id) ?? [])
    .filter(({ isSimulated }) => isSimulated)
  // Messages by simulated people get no reaction, so two of them can't keep answering each other.
  if (!person || store.accounts.get(message.creatorId)?.isSimulated) return
  // The topic is read at 500 ms and answered at 1800 ms. `now()` runs when the timer fires, so the
  // mark also covers messages that arrived in between.
  later(READS_AFTER, () => person.readUntil.set(message.topicId, now()))
  later(ANSWERS_AFTER, () => answer(service, room, person, message))
}

/** Simulated people accept every invitation. */
export const acceptSoon = (service: Service, room: Room, person: Account | undefined): void => {
  if (!person?.isSimulated) return
  later(ANSWERS_AFTER, () => {
    if (service.store.rooms.has(room.id)) joinRoom(service, person, room)
  })
}

const answer = (service: Service, room: Room, person: Account, message: Message) => {
  // The room may have been removed or blocked during the delay.
  if (!service.store.rooms.has(room.id) || room.closedFor.length > 0) return
  // Takes over the topic and `isComment`, so that a reply to a comment stays a comment in the same
  // thread.
  const reply = newMessage({
    creatorId: person.id,
    roomId: room.id,
    topicId: message.topicId,
    type: MessageType.TEXT,
    isComment: message.isComment,
    content: { message: chooseAnswer(message) },
  })
  tellMessage(service, room, EventType.MESSAGE_ADDED, service.store.addMessage(reply))
}

/**
 * The end of the id, read as a hexadecimal number, picks the answer, so the same message gets the
 * same one. An id ending in "001a" gives 26, and with 5 answers 26 % 5 = 1 picks the second. The
 * list must not be empty.
 */
const chooseAnswer = ({ id, type, content }: Message): string => {
  const answers = ANSWERS[kindOf(type, content.message ?? "")]
  return answers[Number.parseInt(id.slice(-4), 16) % answers.length]!
}

/**
 * The order decides: "Hi, how are you?" is a greeting, not a question. The word boundary keeps
 * "Hiking today?" from counting as a greeting.
 */
const kindOf = (type: MessageType, text: string): keyof typeof ANSWERS => {
  if (type === MessageType.ATTACHMENT) return "picture"
  if (type === MessageType.VOICE) return "voice"
  if (/^(hi|hey|hello|good (morning|evening))\b/i.test(text)) return "greeting"
  return text.includes("?") ? "question" : "other"
}

/** `unref`: a pending answer doesn't keep the process running. */
const later = (delay: number, action: () => void) => setTimeout(action, delay).unref()
