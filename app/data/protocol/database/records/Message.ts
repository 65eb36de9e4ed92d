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
  /** Chosen by the device that writes the message. It becomes the last two groups of the uuid. */
  id: text(),
  /** The id on the service. Absent until the message has reached it. */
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
  /**
   * The name of a topic that has to be created before this message can be sent there. Until then,
   * `topicId` is the topic in which the message was written.
   */
  newTopicName: text({ optional: true }),
  /** Why the message was not sent: a `SendingFailure` or the words of the service. */
  failure: text({ optional: true }),
  /** Whether the viewer has made a change that the service may not know yet. See `situations.ts`. */
  untold: text<"change" | "deletion">({ optional: true }),
  /** Only in drafts: the id of the sent message that gets this text. */
  editedId: text({ optional: true, indexed: true }),
  /** Ids of the users whom the text mentions. */
  mentions: textList({ nullElements: true }),
  /** Id of the message that this one forwards or quotes. */
  originalId: text({ optional: true, indexed: true }),
  /** The viewer has read the message, or has written it. */
  read: boolean({ default: false }),
  /**
   * The viewer had paid for the message when it was received. For the current state, see
   * `MessageStatistic`.
   */
  isDonated: boolean({ default: false }),
  /** The message is a comment on another message, and belongs to the topic of these comments. */
  isComment: boolean({ default: false }),
  /** People can comment on this message. */
  commentsEnabled: boolean({ default: true }),
  /** The price of a paid post, in `currency`. */
  viewCost: double({ optional: true }),
  currency: text({ optional: true }),
  /** Who may see the whole post. */
  paymentRule: text<PaymentRule>({ default: PaymentRule.FREE, indexed: true }),
}) {
  /** Returns a new copy each time. To store changes, assign it again. */
  get content(): MessageContent | undefined {
    return safeJSONParse<MessageContent>(this._content) ?? undefined
  }

  set content(content: MessageContent | undefined) {
    this._content = safeJSONStringify(content) ?? null
  }

  /** Without `content`, the stored content stays unchanged. */
  post(saved?: { content?: MessageContent }): void {
    if (saved?.content) this.content = saved.content
  }
}
