import type { Message, MessageContent, RecordValues } from "@/data/protocol"

/** A message written on this device. */
export type OutgoingMessage = Omit<RecordValues<Message>, "roomId"> & {
  roomId: string
  content?: MessageContent
}

export type StoredMessage = OutgoingMessage & { id: string }

/** A sent message with the viewer's changes. */
export type EditedMessage = OutgoingMessage & { uuid: string }

export type SendingOptions = {
  /**
   * The first hashtag of the text chooses the topic, which is created if necessary. Set it to false
   * if the message already has its topic.
   */
  maybeCreateTopic?: boolean
  /** The viewer may not create topics in this room. */
  isAddTopicRestricted?: boolean
}
