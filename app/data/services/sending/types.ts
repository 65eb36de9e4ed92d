import type { Message, MessageContent, RecordValues } from "@/data/protocol"

/** A message written on this device. */
export type OutgoingMessage = Omit<RecordValues<Message>, "roomId"> & {
  roomId: string
  content?: MessageContent
}

export type StoredMessage = OutgoingMessage & { id: string }

/** A sent message with the viewer's changes. */
export type EditedMessage = OutgoingMessage & { uuid: string }
