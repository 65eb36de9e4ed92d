/*
 * Draws the message that another one refers to, as a block with the creator's name, a short text
 * and, for some types, a small picture. State and type first settle whether the quoted message is
 * gone, in which case a fixed notice replaces both text and picture. Otherwise the text comes from
 * the first source that isn't empty, and a media message without any is named by its kind. A press
 * reports the stored reference, joined with its topic, to `onPressItem`.
 */
import type { ReactNode } from "react"
import { type GestureResponderEvent, View } from "react-native"
import type { Message, MessageContent, Product, RedEnvelope } from "@/data/protocol"
import { common, lookUp, MessageState, MessageType } from "@/foundation"
import {
  Icon,
  ParsedText,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
  VoiceButton,
} from "@/ui"
import { AttachmentPreview, nameMedia } from "../preview"
import type { MessagePressEvent } from "../VerticalListItemProps"
import type { ShownBy } from "./chooseRow"

/** The message that is quoted by another one. Pressing it opens the message. */
export const VerticalListItemQuote = (props: QuoteProps) => {
  const { type, state, original, originalTopicId, creatorName, isMultiSelectEnabled } = props
  const [styles] = useStyles([blocks])
  const text = quotedTextOf(props)
  // A moved message counts as gone whatever its state is, and its notice takes precedence over the
  // one for deleted messages.
  const isGone = state === MessageState.REMOVED || type === MessageType.MESSAGE_MOVED
  // Also sets the length of the text: one line for these types, three for the others. An unlisted
  // or missing type counts as having no picture.
  const isMedia = !isGone && (lookUp(HAS_PICTURE, type) ?? false)
  const open = () => {
    // The topic is spread in last, so it replaces one that `original` may hold. Without an
    // `original`, the object has only the topic. The cast hides that this is no complete message,
    // so handlers must not count on its other fields.
    const message = { ...original, topicId: originalTopicId } as Message
    props.onPressItem?.({ isReply: true, message, isForward: false })
  }
  return (
    <TouchableOpacity
      delayLongPress={300}
      disabled={isMultiSelectEnabled}
      onLongPress={props.onLongPress}
      onPress={open}
      style={styles.quote}
      testID="message_quote"
    >
      {isMedia && <MediaPreview {...props} />}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {creatorName}
        </Text>
        {isGone ? (
          <Text style={styles.gone}>
            {type === MessageType.MESSAGE_MOVED ? common.moved() : common.deletedMessage()}
          </Text>
        ) : (
          <ParsedText
            disableCallback
            numberOfLines={isMedia ? 1 : 3}
            style={isMedia ? blocks.mediaText : blocks.text}
          >
            {text || (isMedia ? (nameMedia(type) ?? common.mediaMessage()) : "")}
          </ParsedText>
        )}
      </View>
    </TouchableOpacity>
  )
}

export type QuoteProps = {
  /** The fields up to `redEnvelope` belong to the quoted message. */
  type?: MessageType
  state?: MessageState | null
  content?: MessageContent
  product?: Product
  redEnvelope?: RedEnvelope
  /** The reference to the quoted message, as stored in the quoting one. */
  original?: MessageContent["original"]
  originalTopicId?: string | null
  creatorName: string
  /**
   * Disables both the press and the long press of the quote.
   */
  isMultiSelectEnabled?: boolean
  onPressItem?: (event: MessagePressEvent) => void
  onLongPress?: (press: GestureResponderEvent) => void
}

/** Whether the quote starts with a small picture or symbol. */
const HAS_PICTURE: Record<ShownBy<"userMessage">, boolean> = {
  VOICE: true,
  ATTACHMENT: true,
  SHOP_PRODUCT: true,
  TEXT: false,
  PRODUCT_CHANGED: false,
  PAYABLE_CONTENT: false,
  INVITATION: false,
  TOPIC_NOTIFICATION: false,
}

/**
 * Uses `||` instead of `??`, so that an empty string also moves on to the next source: a message
 * and a preview of "" with a product named "Mug" give "Mug".
 */
const quotedTextOf = ({ content, product, redEnvelope }: QuoteProps): string =>
  content?.message || content?.preview || product?.name || redEnvelope?.name || ""

/**
 * Envelopes share the type SHOP_PRODUCT with products, so they are tested before any attachments
 * are looked up. Only the first attachment is used. If it is missing or has no address, no picture
 * appears, but the text keeps to one line, because that depends on the type alone.
 */
const MediaPreview = ({ type, content, product, redEnvelope }: QuoteProps): ReactNode => {
  if (type === MessageType.VOICE) return <VoiceButton />
  if (type === MessageType.SHOP_PRODUCT && redEnvelope)
    return <Icon name="envelope-preview" size={38} />
  const [first] = (type === MessageType.SHOP_PRODUCT ? product : content)?.attachments ?? []
  return first?.url ? <AttachmentPreview attachments={[first]} showPlaceholder={false} /> : null
}

const blocks = {
  quote: {
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingLeft: 8,
    borderLeftWidth: 2,
    borderLeftColor: "$primaryColor",
  },
  texts: { flex: 1 },
  title: { color: "$primaryColor", fontSize: "$tinyFontSize", fontWeight: "bold" },
  text: { color: "$darkColor", fontSize: "$smallUpFontSize" },
  mediaText: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  gone: { color: "$neutralColor", fontSize: "$smallUpFontSize", fontStyle: "italic" },
} satisfies StyleBlocks
