import { type GestureResponderEvent, View } from "react-native"
import { common } from "@/foundation"
import {
  type StyleBlocks,
  Text,
  TouchableOpacity,
  type TouchableOpacityProps,
  useStyles,
} from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { chooseTips } from "./chooseTips"
import { messages } from "./messages"
import { PaymentButton } from "./PaymentButton"
import { Pill, pillText } from "./Pill"

const MOST_CHIPS = 8

/** What people gave to a message, and how to react to it, comment on it and tip its author. */
export const VerticalListItemReactions = (props: ReactionsRowProps) => {
  const { message, reactions, disabled = false, onPressReaction, onLongPressReaction } = props
  const [styles] = useStyles([blocks])
  const tips = chooseTips(props)
  const rest = reactions.length - MOST_CHIPS

  /** Not the long press of the row below. */
  const askWhoReacted = (event: GestureResponderEvent) => {
    event.preventDefault()
    event.stopPropagation()
    onLongPressReaction?.({ message })
  }
  const held: Held | undefined =
    reactions.length > 0 && onLongPressReaction && !disabled
      ? { onLongPress: askWhoReacted, delayLongPress: 300 }
      : undefined
  const shared = { disabled, ...held }

  const content = (
    <View style={styles.row} testID="message_reactions">
      {reactions.slice(0, MOST_CHIPS).map(({ id, content, count, own }) => (
        <Pill
          {...shared}
          key={id}
          accessibilityLabel={`${content} ${count}`}
          aria-pressed={own}
          isMarked={own}
          onPress={() => onPressReaction?.({ message, reaction: content })}
        >
          <Text style={styles.emoji}>{content}</Text>
          <Text style={styles.count}>{count}</Text>
        </Pill>
      ))}
      {rest > 0 && (
        <Pill
          {...shared}
          accessibilityLabel={`${common.reactionsTopicName()} +${rest}`}
          onPress={askWhoReacted}
          testID="more_reactions"
        >
          <Text style={styles.rest}>{`+${rest}`}</Text>
        </Pill>
      )}
      <View style={styles.actions}>
        <Pill
          {...shared}
          isBare
          accessibilityLabel={common.reactions()}
          icon={reactions.length ? "emoji-plus" : "emoji"}
          onPress={() => onPressReaction?.({ message })}
          testID="add_reaction"
          title={reactions.length ? undefined : common.reactions()}
        />
        <CommentsButton {...props} held={held} />
        {tips && (
          <PaymentButton
            {...tips}
            title={messages.donationBtnTitle()}
            onPress={() => {
              const { redEnvelopeId } = props
              props.onPressPayment?.({ message, redEnvelopeId, type: tips.type })
            }}
          />
        )}
      </View>
    </View>
  )
  if (!held) return content
  return (
    <TouchableOpacity {...held} activeOpacity={1} role="none" tabIndex={-1}>
      {content}
    </TouchableOpacity>
  )
}

export type ReactionsRowProps = Pick<
  VerticalListItemProps,
  | "message"
  | "reactions"
  | "paymentCount"
  | "paymentAmount"
  | "commentsCount"
  | "onPressReaction"
  | "onLongPressReaction"
  | "onPressComments"
  | "onPressPayment"
> &
  Partial<
    Pick<
      VerticalListItemProps,
      "isDonated" | "isPaidLike" | "isCommentsMode" | "isCommentsAvailable"
    >
  > & {
    /** The viewer wrote the message or sells what it offers, or assists who does. */
    isCreator?: boolean
    isRedEnvelope?: boolean
    redEnvelopeId?: string
    /** Nothing can be pressed. */
    disabled?: boolean
  }

type Held = Pick<TouchableOpacityProps, "onLongPress" | "delayLongPress">

const CommentsButton = ({
  message,
  commentsCount,
  isCommentsMode,
  isCommentsAvailable,
  disabled,
  onPressComments,
  held,
}: ReactionsRowProps & { held?: Held }) => {
  if (isCommentsMode || !isCommentsAvailable) return null
  const { commentsEnabled } = message
  return (
    <Pill
      {...held}
      isBare
      accessibilityLabel={`${messages.commentsBtnTitle()} ${commentsCount || ""}`.trim()}
      disabled={disabled || !commentsEnabled}
      onPress={() => {
        const { uuid, id, topicId, roomId, creatorId: authorId } = message
        onPressComments?.({ uuid, id, topicId, roomId, commentsCount, authorId })
      }}
      givesWay
      icon={commentsEnabled ? "comment" : "comment-disable"}
      testID="comments_button"
      title={commentsCount || messages.commentsBtnTitle()}
    />
  )
}

const blocks = {
  row: { flexDirection: "row", flexWrap: "wrap", columnGap: 6, rowGap: 10, paddingTop: 8 },
  // They stay together, and give way where their titles are long.
  actions: { flexDirection: "row", columnGap: 6, maxWidth: "100%" },
  emoji: { fontSize: "$middleFontSize", lineHeight: 30 },
  count: pillText,
  rest: { ...pillText, color: "$primaryColor" },
} satisfies StyleBlocks
