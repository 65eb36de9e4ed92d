import {
  type MessageState,
  MessageType,
  PaymentRule,
  safeJSONParse,
  safeJSONStringify,
} from "@/foundation"
import { boolean, date, double, recordClass, text, textList } from "@/platform/database"
import type { MessageContent } from "./MessageContent"

export class Message extends recordClass("Message", "id", {
  /** The last two groups of the uuid; a message written here starts with an id of its own. */
  id: text(),
  /** What the service knows the message by. Absent until it has answered. */
  uuid: text({ optional: true, indexed: true }),
  created: date(),
  modified: date(),
  /** The JSON text behind `content`. */
  _content: text({ optional: true }),
  state: text<MessageState>({ optional: true }),
  type: text<MessageType>({ default: MessageType.TEXT, indexed: true }),
  creatorId: text({ indexed: true }),
  roomId: text({ indexed: true }),
  topicId: text({ optional: true, indexed: true }),
  /** Ids of the users whom the text mentions. */
  mentions: textList({ nullElements: true }),
  /** Id of the message that this one forwards or quotes. */
  originalId: text({ optional: true, indexed: true }),
  /** The viewer has read it. */
  read: boolean({ default: false }),
  /** The viewer had paid for it when it came; `MessageStatistic` tells the present state. */
  isDonated: boolean({ default: false }),
  isComment: boolean({ default: false }),
  commentsEnabled: boolean({ default: true }),
  /** The price of a paid post, in `currency`. */
  viewCost: double({ optional: true }),
  currency: text({ optional: true }),
  /** Who may see the whole post. */
  paymentRule: text<PaymentRule>({ default: PaymentRule.FREE, indexed: true }),
}) {
  /** A fresh copy: changes to it are stored only when it is assigned again. */
  get content(): MessageContent | undefined {
    return safeJSONParse<MessageContent>(this._content) ?? undefined
  }

  set content(content: MessageContent | undefined) {
    this._content = safeJSONStringify(content) ?? null
  }

  /** A save without content leaves the stored one as it is. */
  post(saved?: { content?: MessageContent }): void {
    if (saved?.content) this.content = saved.content
  }
}
