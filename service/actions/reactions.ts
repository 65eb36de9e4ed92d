/*
 * Adds an account's reaction to a message, or takes it back if it is already there. The store
 * keeps the members per message and per reaction text, so one account can hold several different
 * reactions on the same message. The room hears about both directions, the author only about an
 * added reaction.
 */
import { MessageState, MessageType, TopicName } from "../../app/foundation/constants/enums.ts"
import { asText } from "../http/fields.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import { demand, react } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Account, Message, Room } from "../store/records.ts"
import { now } from "../store/store.ts"
import { findOwnMessage } from "./find.ts"
import { notifyAccount } from "./notices.ts"
import { tellReactions } from "./tell.ts"

export const toggleReaction = (
  service: Service,
  account: Account,
  roomId: unknown,
  uuid: unknown,
  content: unknown,
): void => {
  const { store } = service
  const subject = findOwnMessage(store, account, roomId, uuid)
  const { room, message } = subject
  const reaction = asText(content)
  // The checks come before any write, so a refused call changes nothing.
  if (message.state === MessageState.REMOVED) throw notFound("Message")
  if (!reaction || reaction.length > 32) throw badRequest("This is not a reaction")
  demand(react, subject)

  const reactions = store.reactions.get(message.uuid) ?? { modified: "", members: new Map() }
  const members = reactions.members.get(reaction) ?? new Set()
  // `delete` returns true only if the account was in the set, so this one call takes the reaction
  // back and tells which way the toggle went.
  const isTakenBack = members.delete(account.id)
  if (!isTakenBack) members.add(account.id)
  if (members.size > 0) reactions.members.set(reaction, members)
  else reactions.members.delete(reaction)
  // `openTopic` compares this time with the client's last sync, so taking a reaction back has to
  // renew it too.
  reactions.modified = now()
  store.reactions.set(message.uuid, reactions)
  tellReactions(service, room, [message])
  if (!isTakenBack) notifyAuthor(service, account, room, message, reaction)
}

/** Adds a notice to the author's notification channel. */
const notifyAuthor = (
  service: Service,
  account: Account,
  room: Room,
  message: Message,
  emoji: string,
) => {
  // Nobody is notified of their own reaction.
  if (message.creatorId === account.id) return
  const type = MessageType.REACTION_NOTIFICATION
  notifyAccount(service, message.creatorId, TopicName.REACTIONS, account.id, type, {
    senderName: account.profile.name,
    emoji,
    roomName: room.name,
    roomId: room.id,
    topicId: message.topicId,
    messageUuid: message.uuid,
  })
}
