/*
 * Builds the one line that screen readers say for a message: who wrote it, where and when, then
 * what it contains and how it stands. Content is collected first, because a message without any
 * takes the wording of `describeLastMessage` instead. Parts that don't apply are falsy and are
 * filtered out before joining. Two helpers tell the row whether it has a name at all and whether
 * its own texts should be hidden in favour of it.
 */
import {
  common,
  controls,
  currencyFormat,
  getTopicDisplayName,
  MAX_SHOW_MESSAGE_LENGTH,
  MessageState,
  MessageType,
  notification,
} from "@/foundation"
import { readsWholeRows } from "@/platform/device"
import { describeLastMessage, shortenText, UtilityTextParser } from "@/ui"
import { type AttachmentKind, kindOf } from "../attachments"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { isOf } from "./isOf"
import { describeLock, isLocked } from "./paidPosts"
import { textOf } from "./textOf"
import { texts } from "./texts"

/**
 * The name of a message for screen readers: "Ann, 1:14 AM: Look at the bay, 2 pictures, 4 reactions".
 */
export const nameMessage = (message: NamedMessage, time?: string): string => {
  const isGone = message.state === MessageState.REMOVED
  const content = isGone ? [] : describeContent(message).filter(Boolean)
  // Also keeps the list for `joinParts` from being empty: its `reduce` has no start value and
  // would throw. A product message whose product is unknown ends here.
  if (!content.length) return describeLastMessage(message)
  const origin = [
    message.creatorName,
    message.isServiceTopic && `#${getTopicDisplayName(message.topicName)}`,
    time,
    message.state === MessageState.EDITED && common.edited(),
  ]
  return `${origin.filter(Boolean).join(", ")}: ${joinParts([...content, ...describeState(message)])}`
}

/** The text of a message may already end with a punctuation mark. */
const joinParts = (parts: readonly unknown[]): string =>
  parts
    .map(String)
    .reduce((joined, part) => `${joined}${/[.:;!?…]$/.test(joined) ? "" : ","} ${part}`)

type NamedMessage = Pick<VerticalListItemProps, "type" | "state" | "content"> &
  Partial<VerticalListItemProps>

/** Whether screen readers get the texts of the row from its name, so that the texts are hidden. */
export const isReadByName = (row: RowValues): boolean => readsWholeRows && isPressable(row)

/** Only rows that can be pressed have a name. */
export const isPressable = ({ state, isFeedMode }: RowValues): boolean =>
  !isFeedMode && state !== MessageState.REMOVED && state !== MessageState.MOVED

type RowValues = Pick<VerticalListItemProps, "state" | "isFeedMode">

const describeContent = (props: NamedMessage): (string | undefined | null | false)[] => {
  const { type, message, content = {}, product, redEnvelope } = props
  if (type === MessageType.SHOP_PRODUCT) {
    // The red envelope is checked first, so its name wins even if there is a product too.
    if (redEnvelope) return [notification.newMessageRedEnvelopeReceiver(), redEnvelope.name]
    return product ? [product.name, currencyFormat(product.price, product.currency)] : []
  }
  // The lock is judged by this text, not by the preview that may be read in its place. Otherwise a
  // preview would make a withheld post look open.
  const text = textOf(props)
  const isAttachment = isOf(MessageType.ATTACHMENT, props)
  return [
    shorten(UtilityTextParser.decode([], [], text || content.preview || "")),
    isOf(MessageType.VOICE, props) && common.voiceMessage(),
    ...countAttachments(content.attachments),
    message && isLocked(message, text, content, isAttachment) && describeLock(message),
  ]
}

/** As long as the beginning that the message shows. */
const shorten = (text: string): string => {
  const beginning = shortenText(text, MAX_SHOW_MESSAGE_LENGTH)
  return beginning === text ? text : `${beginning}…`
}

type Attachments = NonNullable<VerticalListItemProps["content"]>["attachments"]

const countAttachments = (attachments: Attachments = []): string[] => {
  const kinds = attachments.map(kindOf)
  // The order of COUNTS decides, not that of the files: a PDF between two pictures still gives "2
  // pictures, 1 file". Kinds that don't occur add nothing.
  return Object.entries(COUNTS).flatMap(([kind, describe]) => {
    const count = kinds.filter((one) => one === kind).length
    return count ? describe({ count }) : []
  })
}

const COUNTS: Record<AttachmentKind, (values: { count: number }) => string> = {
  picture: texts.pictures,
  video: texts.videos,
  file: common.attachmentFiles,
}

const describeState = ({ state, reactions = [] }: NamedMessage): string[] => {
  // While a message is failed or on its way, that is said instead of its reactions.
  if (state === MessageState.FAILED) return [common.notSent()]
  if (state === MessageState.SENDING) return [controls.sending()]
  const count = reactions.reduce((total, reaction) => total + reaction.count, 0)
  return count ? [texts.reactions({ count })] : []
}
