import type { Message, MessageContent, RecordValues } from "@/data/protocol"
import type { MessageState } from "@/foundation"
import type { Api } from "../Api"

/** A message as the client writes it. */
export type OutgoingMessage = Omit<RecordValues<Message>, "roomId"> & {
  roomId: string
  content?: MessageContent
}

export type SendingOptions = {
  /** Let the first hashtag of the text name the topic. */
  maybeCreateTopic?: boolean
  /** The viewer may not create topics in this room. */
  isAddTopicRestricted?: boolean
}

/** The way of a message from the composer to the service. */
export class SendingMethods {
  /**
   * Stores the message, so that it shows at once, and sends it unless its state says that it only
   * is to be kept. What can't be sent ends as failed; only a missing room raises.
   */
  addRoomMessage(
    this: Api,
    _message: OutgoingMessage,
    _options: SendingOptions = {},
  ): Promise<void> {
    throw new Error("not built")
  }

  /** The topic that the text names, created if need be; else the message's own. */
  getTopicId(
    this: Api,
    _message: Pick<OutgoingMessage, "content" | "roomId" | "topicId">,
    _options: Pick<SendingOptions, "isAddTopicRestricted"> = {},
  ): Promise<string> {
    throw new Error("not built")
  }

  /** Fails a message that is still in the expected state. False when it was in another. */
  safeFailMessage(this: Api, _id: string, _expected: MessageState = "SENDING"): boolean {
    throw new Error("not built")
  }

  saveFailedMessage(this: Api, _id: string): void {
    throw new Error("not built")
  }
}
