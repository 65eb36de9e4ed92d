/*
 * Puts together the row of a user's message: the sender on the left, then a header above the
 * content, all inside PressableRow, which handles the gestures. The event, the long press
 * callback, the time and the background are made here once and shared by the parts that need them.
 * In feed mode, FeedHeader replaces both the sender and the normal header.
 */
import { memo, useCallback, useMemo } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { common, MessageState, SCALE } from "@/foundation"
import { Avatar, Icon, type StyleBlocks, Text, useMessageTime, useStyles } from "@/ui"
import type { MessagePressEvent, VerticalListItemProps } from "../VerticalListItemProps"
import { FeedHeader } from "./FeedHeader"
import { MessageHeader } from "./MessageHeader"
import { PressableRow } from "./PressableRow"
import { texts } from "./texts"
import { VerticalListItemMessage } from "./VerticalListItemMessage"

/** A message written by a user, with its author, time, delivery status and content. */
export const VerticalListItemCommon = memo((props: VerticalListItemProps) => {
  const { message, state, isForward, originalMessage, isFeedMode, onLongPressItem } = props
  const [styles] = useStyles([blocks])
  // Keeps its identity until one of its parts changes. The long press callback depends on it, so a
  // new object on each render would renew that as well.
  const event = useMemo<MessagePressEvent>(
    () => ({ isForward, message, originalMessage }),
    [isForward, message, originalMessage],
  )
  // Defined even if the list has no handler, in which case it does nothing. The row and the
  // content inside it get the same callback.
  const longPress = useCallback(
    (press: GestureResponderEvent) => onLongPressItem?.(event, press),
    [event, onLongPressItem],
  )
  const backgroundColor = backgroundOf(props)
  const time = useMessageTime(props.date)
  // A removed message keeps its header and shows a notice as its content. A moved one shows the
  // header alone.
  return (
    <PressableRow
      {...props}
      event={event}
      time={time}
      backgroundColor={backgroundColor}
      onLongPress={longPress}
    >
      {!isFeedMode && <Sender {...props} />}
      <View style={styles.content}>
        {isFeedMode ? <FeedHeader {...props} /> : <MessageHeader {...props} time={time} />}
        {state === MessageState.REMOVED ? (
          <Text style={styles.deleted}>{common.deletedMessage()}</Text>
        ) : (
          state !== MessageState.MOVED && (
            <VerticalListItemMessage
              {...props}
              backgroundColor={backgroundColor}
              onLongPressItem={longPress}
            />
          )
        )}
      </View>
    </PressableRow>
  )
})

/**
 * Selection wins over the active state, so a message that is both has the blue background. The
 * content gets the same color as the row.
 */
const backgroundOf = ({
  isActiveMessage,
  isSelectedMessage,
  isMultiSelectedMessage,
}: VerticalListItemProps): string => {
  if (isSelectedMessage || isMultiSelectedMessage) return "rgb(242, 249, 255)"
  return isActiveMessage ? "rgba(0, 0, 0, .03)" : "#fff"
}

const Sender = ({
  message,
  creatorName,
  creatorAvatar,
  isVerifiedCreator,
  isMultiSelectEnabled,
  isMultiSelectedMessage,
  onPressAvatar,
}: VerticalListItemProps) => {
  const [styles] = useStyles([blocks])
  // The check mark takes the place of the avatar. Messages not yet selected keep their avatar
  // during selection.
  if (isMultiSelectEnabled && isMultiSelectedMessage) {
    return (
      <View style={styles.selected} testID="message_selected">
        <Icon name="check-bold" size={18} color="#fff" />
      </View>
    )
  }
  // Without onPress while messages are being selected, so the avatar doesn't open a profile then.
  return (
    <Avatar
      rounded
      accessibilityLabel={texts.profile()}
      isVerified={isVerifiedCreator}
      onPress={
        isMultiSelectEnabled || !onPressAvatar ? undefined : () => onPressAvatar({ message })
      }
      size={40}
      source={{ uri: creatorAvatar }}
      title={creatorName}
    />
  )
}

/**
 * The radius of the check mark is half its side, which makes it a circle at any SCALE.
 */
const blocks = {
  // Prevents a long word from making the row wider than the screen.
  content: { flex: 1, minWidth: 0, gap: 4 },
  deleted: { color: "$neutralColor", fontSize: "$bigFontSize", fontStyle: "italic" },
  selected: {
    width: 40 * SCALE,
    height: 40 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 20 * SCALE,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
