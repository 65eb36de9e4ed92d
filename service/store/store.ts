import { randomBytes } from "node:crypto"
import { Commerce } from "./commerce.ts"
import type { Account, Device, Invitation, Message, Reactions, Room, Topic } from "./records.ts"

/** All data of the service. It is kept in memory, so a restart clears it. */
export class Store {
  readonly accounts = new Map<number, Account>()
  readonly accountsByOrigin = new Map<string, Account>()
  readonly devices = new Map<string, Device>()
  readonly rooms = new Map<number, Room>()
  readonly topics = new Map<number, Topic>()
  readonly messages = new Map<string, Message>()
  /** The same messages by the id that the sender's client chose. */
  readonly messagesById = new Map<string, Message>()
  readonly reactions = new Map<string, Reactions>()
  readonly invitations = new Map<number, Invitation>()
  readonly commerce = new Commerce()
  private readonly histories = new Map<number, Message[]>()
  private readonly topicsByRoom = new Map<number, Topic[]>()
  private lastId = 1000

  nextId(): number {
    this.lastId += 1
    return this.lastId
  }

  addAccount(account: Account): Account {
    this.accounts.set(account.id, account)
    this.accountsByOrigin.set(account.authOrigin, account)
    return account
  }

  addTopic(topic: Topic): Topic {
    this.topics.set(topic.id, topic)
    this.topicsByRoom.set(topic.roomId, [...this.topicsOf(topic.roomId), topic])
    return topic
  }

  addMessage(message: Message): Message {
    this.messages.set(message.uuid, message)
    this.messagesById.set(message.id, message)
    const history = this.histories.get(message.roomId) ?? []
    this.histories.set(message.roomId, history)
    // The copy of a moved message keeps its place among the others.
    const before = history.findLastIndex(({ created }) => created <= message.created)
    history.splice(before + 1, 0, message)
    return message
  }

  /** Oldest first. */
  historyOf(roomId: number): readonly Message[] {
    return this.histories.get(roomId) ?? []
  }

  topicsOf(roomId: number): readonly Topic[] {
    return this.topicsByRoom.get(roomId) ?? []
  }

  /** Rooms that the account is a member of, without those it is banned from or has closed. */
  roomsOf(accountId: number): Room[] {
    return [...this.rooms.values()].filter(
      ({ members, banned, closedFor }) =>
        members.includes(accountId) &&
        !banned.includes(accountId) &&
        !closedFor.includes(accountId),
    )
  }

  removeRoom(roomId: number): void {
    for (const { uuid, id } of this.historyOf(roomId)) {
      this.messages.delete(uuid)
      this.messagesById.delete(id)
      this.reactions.delete(uuid)
    }
    for (const { id } of this.topicsOf(roomId)) this.topics.delete(id)
    for (const { id, roomId: invitedTo } of this.invitations.values())
      if (invitedTo === roomId) this.invitations.delete(id)
    for (const { id } of this.commerce.productsOf(roomId)) this.commerce.products.delete(id)
    this.histories.delete(roomId)
    this.topicsByRoom.delete(roomId)
    this.rooms.delete(roomId)
  }
}

export const now = (): string => new Date().toISOString()

/** A unique time for a new message: the messages of a topic are ordered by their times. */
export const nextMessageTime = (): string => {
  latest = Math.max(latest + 1, Date.now())
  return new Date(latest).toISOString()
}
let latest = 0

/** Sixteen digits, in the format of the clients' own ids. */
export const newMessageId = (): string =>
  Array.from(randomBytes(16), (byte) => (byte % 8) + 1).join("")

/** The last two groups contain the message id, by which the client finds its own message again. */
export const uuidOfMessage = (id: string): string => {
  const random = randomBytes(8).toString("hex")
  return [
    random.slice(0, 8),
    random.slice(8, 12),
    `4${random.slice(12, 15)}`,
    id.slice(0, 4),
    id.slice(4),
  ].join("-")
}
