import type { Message } from "@/data/protocol"
import { common, MessageType, PaymentRule } from "@/foundation"

type Copied = Pick<Message, "created" | "type" | "paymentRule"> & {
  /** The text of the message, with names instead of mention tokens. */
  text: string
  senderName: string
}

/** Joins the messages to one text. Each starts with its author and date. */
export const describeMessages = (
  messages: readonly Copied[],
  formatDate: (date: Date) => string,
): string =>
  messages
    .map((message) => {
      const head = `${message.senderName} [${formatDate(message.created)}]:`
      return `${head}\n${describeBody(message)}`
    })
    .join("\n\n")

const describeBody = ({ type, paymentRule, text }: Copied): string => {
  if (paymentRule !== PaymentRule.FREE) return inBraces(common.paidPost())
  if (type === MessageType.VOICE) return inBraces(common.voiceMessage())
  if (type === MessageType.ATTACHMENT && !text) return inBraces(common.photoOrVideo())
  return text
}

const inBraces = (text: string): string => `{{ ${text} }}`
