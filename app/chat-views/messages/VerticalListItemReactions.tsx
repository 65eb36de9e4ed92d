/*
 * Lays out a wrapping row of reaction chips, followed by the buttons to react, to comment and to
 * pay. Only the first chips are drawn at first, and whether the viewer has expanded the others is
 * the one state kept here. The properties of the long press are built once per render and given to
 * the chips, to several buttons and to a wrapper around the row, so that holding any of them asks
 * who reacted. Every action leaves through a callback in the props, which receives the message or
 * fields of it.
 */
import { useState } from "react"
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
import { PaymentButton } from "./PaymentButton"
import { Pill, pillText } from "./Pill"
import { texts } from "./texts"

/**
 * Further reactions are folded into one chip: of 11 reactions, 8 are drawn and the last chip reads
 * "+3".
 */
const MOST_CHIPS = 8

/** The reactions to a message, with buttons to react, to comment and to tip the author. */
export const VerticalListItemReactions = (props: ReactionsRowProps) => {
  const { message, reactions, disabled = false, onPressReaction, onLongPressReaction } = props
  const [styles] = useStyles([blocks])
  // Holds the properties of the payment button, including the type of payment that a press
  // reports. Without a value, the button is left out.
  const tips = chooseTips(props)
  const [isComplete, setComplete] = useState(false)
  // Is negative for a short list, for example -3 for 5 reactions, so the chip below tests for more
  // than 0 and not for a truthy value.
  const rest = isComplete ? 0 : reactions.length - MOST_CHIPS

  /** Don't trigger the long press of the surrounding row. */
  const askWhoReacted = (event: GestureResponderEvent) => {
    event.preventDefault()
    event.stopPropagation()
    onLongPressReaction?.({ message })
  }
  // Undefined if nobody has reacted, if there is no handler or if the row is disabled. This value
  // also decides at the end whether the row gets a wrapper.
  const longPressProps: LongPressProps | undefined =
    reactions.length > 0 && onLongPressReaction && !disabled
      ? { onLongPress: askWhoReacted, delayLongPress: 300 }
      : undefined
  const shared = { disabled, ...longPressProps }

  const content = (
    <View style={styles.row} testID="message_reactions">
      {reactions
        .slice(0, isComplete ? undefined : MOST_CHIPS)
        .map(({ id, content, count, own }) => (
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
          // Members of channels don't see who has reacted.
          onPress={onLongPressReaction ? askWhoReacted : () => setComplete(true)}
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
        <CommentsButton {...props} longPressProps={longPressProps} />
        {tips && (
          <PaymentButton
            {...tips}
            title={texts.donationBtnTitle()}
            onPress={() => {
              // Undefined if the message carries no red envelope.
              const { redEnvelopeId } = props
              props.onPressPayment?.({ message, redEnvelopeId, type: tips.type })
            }}
          />
        )}
      </View>
    </View>
  )
  // The wrapper catches long presses in the gaps between the chips. An `activeOpacity` of 1 keeps
  // the row from fading when touched, and the role and `tabIndex` keep the wrapper from being
  // announced or focused as one more button.
  if (!longPressProps) return content
  return (
    <TouchableOpacity {...longPressProps} activeOpacity={1} role="none" tabIndex={-1}>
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
    /**
     * Whether the viewer, or the creator whom they assist, wrote the message. A product must also
     * be their own.
     */
    isCreator?: boolean
    isRedEnvelope?: boolean
    redEnvelopeId?: string
    /** Disables all buttons. */
    disabled?: boolean
  }

type LongPressProps = Pick<TouchableOpacityProps, "onLongPress" | "delayLongPress">

/**
 * If comments are turned off for the message, the button stays visible with another icon but can't
 * be pressed. A count of 0 is falsy, so the title is then the word for comments instead of a
 * number, and `trim` removes the space that the missing count leaves in the label.
 */
const CommentsButton = ({
  message,
  commentsCount,
  isCommentsMode,
  isCommentsAvailable,
  disabled,
  onPressComments,
  longPressProps,
}: ReactionsRowProps & { longPressProps?: LongPressProps }) => {
  // A search also finds comments. They have no thread of their own.
  if (isCommentsMode || message.isComment || !isCommentsAvailable) return null
  const { commentsEnabled } = message
  return (
    <Pill
      {...longPressProps}
      isBare
      accessibilityLabel={`${texts.commentsBtnTitle()} ${commentsCount || ""}`.trim()}
      disabled={disabled || !commentsEnabled}
      onPress={() => {
        // Passes on only the fields that identify the message and its thread, with `creatorId`
        // renamed to `authorId`.
        const { uuid, id, topicId, roomId, creatorId: authorId } = message
        return onPressComments?.({ uuid, id, topicId, roomId, commentsCount, authorId })
      }}
      givesWay
      icon={commentsEnabled ? "comment" : "comment-disable"}
      testID="comments_button"
      title={commentsCount || texts.commentsBtnTitle()}
    />
  )
}

/**
 * In `rest`, the colour has to follow the spread, so that it wins over any colour in `pillText`.
 */
const blocks = {
  row: { flexDirection: "row", flexWrap: "wrap", columnGap: 6, rowGap: 10, paddingTop: 8 },
  // Keeps the buttons on one line.
  actions: { flexDirection: "row", columnGap: 6, maxWidth: "100%" },
  emoji: { fontSize: "$middleFontSize", lineHeight: 30 },
  count: pillText,
  rest: { ...pillText, color: "$primaryColor" },
} satisfies StyleBlocks
