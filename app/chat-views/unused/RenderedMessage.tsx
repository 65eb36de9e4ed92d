/*
 * Draws a message with its avatar, header and body, and wraps it in a swipeable, pressable row. A
 * removed message keeps avatar and header but shows a notice instead of the body and has no swipe
 * or row press. Which row is open is kept by the parent: a row reports its opening through
 * onChangeActiveSwipe, gets the id back as activeSwipedMessageId, and closes itself when that id
 * belongs to another message.
 */
import { memo, useEffect, useRef } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { common, MESSAGE_TIME_FORMAT, MessageState, type MessageType } from "@/foundation"
import {
  Avatar,
  type AvatarProps,
  baseActionType,
  describeLastMessage,
  Icon,
  type StyleBlocks,
  SwipeableRow,
  Text,
  TouchableHighlight,
  useStyles,
} from "@/ui"
import { useFormattedDate } from "@/ui/hooks"
import { chooseStatus, nameStatus } from "../messages/chooseStatus"
import { HeaderLine } from "../messages/HeaderLine"
import { MessageBody, type MessageBodyProps } from "./MessageBody"
import type { OlderContent } from "./olderMessage"

/** A message with all its actions. */
export const RenderedMessage = memo((props: RenderedMessageProps) => {
  const { id, type, creator, content, topic, state, avatarProps, isForwarded } = props
  const { activeSwipedMessageId, onChangeActiveSwipe, onPressAction } = props
  const [styles] = useStyles([blocks])
  const swipeable = useRef<{ close: () => void }>(undefined)
  // Closes this row once another message becomes the active one. An undefined id closes nothing,
  // and ?. covers a row that has no swipeable, such as that of a removed message.
  useEffect(() => {
    if (activeSwipedMessageId && activeSwipedMessageId !== id) swipeable.current?.close()
  }, [activeSwipedMessageId, id])

  const isRemoved = state === MessageState.REMOVED
  // The caller's handler gets the message id and the creator, not the press event. It is wrapped
  // only if given, and the wrapper comes after the spread of avatarProps so that it replaces the
  // raw handler.
  const pressAvatar = avatarProps?.onPress
  const row = (
    <View style={styles.row}>
      <Avatar
        rounded
        size={38}
        source={{ uri: creator.avatar }}
        title={creator.name ?? ""}
        {...avatarProps}
        onPress={pressAvatar && (() => pressAvatar({ id, creator }))}
      />
      <View style={styles.content}>
        <Header {...props} />
        {isRemoved ? (
          <Text style={styles.deleted}>{common.deletedMessage()}</Text>
        ) : (
          <MessageBody {...props} />
        )}
      </View>
    </View>
  )
  // This return has to stay below the hooks, since a message can become removed between two
  // renders and React needs the same hooks each time.
  if (isRemoved) return <View testID="message_container">{row}</View>

  const event = { id, creator, content, type, isReplay: Boolean(content?.original), isForwarded }
  // With row A open, swiping B reports B. The parent passes B to both rows, A closes itself, and
  // A's close handler sees B as the active id and reports nothing. Without that check, A would
  // clear the id that B has just set.
  return (
    <SwipeableRow
      onMount={(mounted) => {
        swipeable.current = mounted
      }}
      onSwipeableRightWillOpen={() => onChangeActiveSwipe?.(id)}
      onSwipeableClose={() => {
        // The row may have closed because another one was opened.
        if (!activeSwipedMessageId || activeSwipedMessageId === id) onChangeActiveSwipe?.()
      }}
      rightActions={[
        {
          key: QUOTE,
          type: baseActionType.BUTTON,
          icon: { name: "quote-filled", accessibilityLabel: common.quote() },
          onPress: () => onPressAction?.({ key: QUOTE, id }),
        },
      ]}
    >
      <TouchableHighlight
        onLongPress={(press) => props.onLongPressItem?.(event, press)}
        onPress={(press) => props.onPressItem?.({ ...event, topic }, press)}
        role="article"
        accessibilityLabel={describeLastMessage({
          type,
          state,
          content: { message: content?.message ?? undefined },
          creatorName: creator.name,
        })}
        testID="message_container"
      >
        {row}
      </TouchableHighlight>
    </SwipeableRow>
  )
})

export type RenderedMessageProps = MessageBodyProps & {
  topic?: { name?: string | null } | null
  /** In ISO 8601. */
  created: string
  avatarProps?: Omit<AvatarProps, "onPress"> & {
    onPress?: (event: Pick<MessageEvent, "id" | "creator">) => void
  }
  /** The id of the message whose row is open. */
  activeSwipedMessageId?: string
  /** Called with the id when a row is opened, and without an id when it has closed. */
  onChangeActiveSwipe?: (id?: string) => void
  /**
   * Unlike a long press, a press also passes the topic.
   */
  onPressItem?: (
    event: MessageEvent & Pick<RenderedMessageProps, "topic">,
    press: GestureResponderEvent,
  ) => void
  onLongPressItem?: (event: MessageEvent, press: GestureResponderEvent) => void
  onPressAction?: (event: { key: string; id: string }) => void
}

type MessageEvent = {
  id: string
  creator: MessageBodyProps["creator"]
  content?: OlderContent | null
  type?: MessageType
  /** Whether the message quotes another one. */
  isReplay: boolean
  isForwarded: boolean
}

const Header = ({ creator, topic, state, viewerId, created }: RenderedMessageProps) => {
  const status = chooseStatus({
    message: { creatorId: creator.id },
    // In these lists, a message has no state until it has been sent.
    state: state ?? MessageState.SENDING,
    views: 0,
    viewerId: viewerId ?? "",
    allowedToSeeViewsCounter: false,
  })
  // The time hook is called among the props, so no conditional return may be put before this one.
  return (
    <HeaderLine
      topic={topic?.name || undefined}
      name={creator.name}
      isEdited={state === MessageState.EDITED}
      status={
        status && (
          <Icon
            {...status}
            color="$neutralColor"
            testID={status.name}
            accessibilityLabel={nameStatus(status)}
          />
        )
      }
      time={useFormattedDate(created, MESSAGE_TIME_FORMAT)}
    />
  )
}

/**
 * Serves both as the key of the swipe action and as the key reported to onPressAction, so handlers
 * must compare with this value.
 */
const QUOTE = "quote"

const blocks = {
  row: {
    flexDirection: "row",
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  // Prevents a long word from making the row wider than the screen.
  content: { flex: 1, minWidth: 0, gap: 4 },
  deleted: { color: "$neutralColor", fontSize: "$bigFontSize", fontStyle: "italic" },
} satisfies StyleBlocks
