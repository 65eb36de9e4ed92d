import type { Message, MessageContent, Topic } from "@/data/protocol"
import type { OutgoingMessage } from "@/data/services"
import { MessageType, PaymentRule } from "@/foundation"

/** A stored message, or content without one, for example from another application. */
export type Forwarded = { type: MessageType; content?: MessageContent } & Partial<
  Pick<Message, "id" | "uuid" | "topicId" | "roomId" | "creatorId">
>

type Place = Pick<Topic, "id" | "name" | "roomId">

type Delivery<OneTopic> = {
  messages: readonly Forwarded[]
  topics: readonly OneTopic[]
  comment: string
  /** The messages come from another application. The comment replaces their text. */
  isShareExt?: boolean
}

type Send = (message: OutgoingMessage) => Promise<void>

/**
 * Sends every message to every topic, with the comment before each message. Returns the first topic
 * that was reached, and the topics for which at least one message has failed.
 */
export const deliver = async <OneTopic extends Place>(
  { messages, topics, comment, isShareExt = false }: Delivery<OneTopic>,
  send: Send,
): Promise<{ reached?: OneTopic; missed: OneTopic[] }> => {
  const write = isShareExt ? writeShared : writeForwarded
  const sendTo = (message: Forwarded, { id: topicId, roomId }: Place) => {
    const written = write(message, comment.trim()).map((content) => ({
      ...content,
      roomId,
      topicId,
      paymentRule: PaymentRule.FREE,
    }))
    return Promise.all(written.map((each) => send(each)))
  }
  const pairs = messages.flatMap((message) => topics.map((topic) => ({ message, topic })))
  const outcomes = await Promise.allSettled(
    pairs.map(({ message, topic }) => sendTo(message, topic)),
  )
  const hasFailed = (at: number) => outcomes[at]?.status === "rejected"
  return {
    reached: pairs.find((_, at) => !hasFailed(at))?.topic,
    missed: topics.filter((topic) =>
      pairs.some((pair, at) => pair.topic === topic && hasFailed(at)),
    ),
  }
}

type Written = { type: MessageType; content: MessageContent }

const writeForwarded = (message: Forwarded, text: string): Written[] => {
  const { type, content, id, uuid, topicId, roomId } = message
  const original = { id, uuid, topicId, roomId } as MessageContent["original"]
  const copy = { type, content: { ...content, original } }
  return text ? [{ type: MessageType.TEXT, content: { message: text } }, copy] : [copy]
}

const writeShared = ({ type, content }: Forwarded, text: string): Written[] => [
  { type, content: { ...content, message: text } },
]
