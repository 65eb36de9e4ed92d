/*
 * Stacks the parts of a message: forward mark, quote, text, attachments, voice player, reactions
 * and the resend notice. Each part appears only if its data is there, so one component covers
 * text, photo and voice messages. The props are passed on whole to the quote and the reactions,
 * which pick what they need.
 */
import { View } from "react-native"
import { common, type MessageState, MessageType, SCALE } from "@/foundation"
import { ParsedText, type StyleBlocks, Text, type TextPressEvent, useStyles } from "@/ui"
import { AudioPlayerContainer } from "../audio"
import { VerticalListItemError } from "../messages/VerticalListItemError"
import { VerticalListItemForward } from "../messages/VerticalListItemForward"
import { MessageAttachments } from "./MessageAttachments"
import { MessageReactions, type MessageReactionsProps } from "./MessageReactions"
import { kindOf, type OlderContent } from "./olderMessage"

/** The content of a message, below its header. */
export const MessageBody = (props: MessageBodyProps) => {
  const { id, type, content, state, mentions, roomId, topicId, paid, onResend } = props
  // Missing or null content becomes an empty object, so the parts that depend on it are skipped
  // and don't fail.
  const { message: text, attachments, url, original } = content ?? {}
  const [styles] = useStyles([blocks])
  // Text and attachments use a ternary, since && would leave "" or 0 as a child of the View, and
  // React Native allows bare text only inside Text.
  return (
    <View style={styles.body}>
      {props.isForwarded && <VerticalListItemForward type={kindOf(content)} />}
      {original && <Quote {...props} />}
      {text ? (
        <View testID="message_content">
          <View testID={text}>
            <ParsedText onPress={props.onWordPress} style={blocks.text}>
              {text}
            </ParsedText>
          </View>
        </View>
      ) : null}
      {attachments?.length ? <MessageAttachments attachments={attachments} /> : null}
      {url && <AudioPlayerContainer containerStyle={blocks.voice} url={url} />}
      {state && <MessageReactions {...props} />}
      {props.error && (
        <VerticalListItemError
          onPressResend={() =>
            onResend?.({ id, mentions, content, roomId, topicId, type, messagePayable: paid })
          }
        />
      )}
    </View>
  )
}

export type MessageBodyProps = MessageReactionsProps & {
  type?: MessageType
  creator: { id: string; name?: string | null; avatar?: string | null }
  content?: OlderContent | null
  /** Undefined until the message has been sent. */
  state?: MessageState | null
  mentions?: readonly string[]
  roomId?: string
  topicId?: string
  /**
   * Handed back as messagePayable when the user resends the message.
   */
  paid?: boolean
  /** Whether sending the message failed. */
  error?: boolean
  /** Whether the content belongs to a forwarded message. */
  isForwarded: boolean
  /** The users who can be quoted. */
  usersById?: Readonly<Record<string, { name?: string | null } | undefined>>
  onWordPress?: (event: TextPressEvent) => void
  onResend?: (
    message: Pick<
      MessageBodyProps,
      "id" | "mentions" | "content" | "roomId" | "topicId" | "type"
    > & { messagePayable?: boolean },
  ) => void
}

const Quote = ({ content, creator, usersById }: MessageBodyProps) => {
  const [styles] = useStyles([blocks])
  const { creator: quotedId, content: quoted } = content?.original ?? {}
  // The quoted id is turned into a string first, so 7 matches "7". The author of the message is
  // known from creator, so quoting oneself works without usersById. Other names are looked up
  // there, and an unknown id leaves the name empty.
  const { name } = String(quotedId) === creator.id ? creator : (usersById?.[String(quotedId)] ?? {})
  // The label for the kind is added to the quoted text, not shown instead of it: a quote that has
  // a message and a kind other than TEXT shows both. Kinds other than TEXT and VOICE are labelled
  // as media.
  const kind = kindOf(quoted, quoted?.original?.content)
  return (
    <View style={styles.quote} testID="message_quote">
      <Text numberOfLines={1} style={styles.quotedName}>
        {name}
      </Text>
      {quoted?.message ? (
        <ParsedText disableCallback numberOfLines={3} style={blocks.quotedText}>
          {quoted.message}
        </ParsedText>
      ) : null}
      {kind !== MessageType.TEXT && (
        <Text style={styles.kind}>
          {kind === MessageType.VOICE ? common.voiceMessage() : common.mediaMessage()}
        </Text>
      )}
    </View>
  )
}

const blocks = {
  body: { gap: 6 },
  text: { color: "$darkColor", fontSize: "$bigFontSize", lineHeight: 22 },
  voice: {
    height: 58 * SCALE,
    paddingHorizontal: 8,
    borderWidth: 0.5,
    borderColor: "$neutralLighterColor",
    borderRadius: 6,
  },
  quote: { gap: 2, paddingLeft: 8, borderLeftWidth: 2, borderLeftColor: "$primaryColor" },
  quotedName: { color: "$primaryColor", fontSize: "$tinyFontSize", fontWeight: "bold" },
  quotedText: { color: "$darkColor", fontSize: "$smallUpFontSize" },
  kind: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
