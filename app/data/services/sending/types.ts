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
  /** The first hashtag of the text selects the topic, which is created if necessary. */
  maybeCreateTopic?: boolean
  /** The text in which to look for the hashtag. The default is the text of the message. */
  topicText?: string
  /** The viewer may not create topics in this room. */
  isAddTopicRestricted?: boolean
  /** The message had to wait for the network, so the viewer may have left the room. */
  hasWaited?: boolean
}
