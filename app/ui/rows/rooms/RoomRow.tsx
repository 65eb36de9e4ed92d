/*
 * Shows a room's picture beside up to three lines: the name with its marks, the topic, and either
 * the latest message or a search match with its time. `RoomRow` hands its props on to `NameLine`,
 * `TopicLine` and `MessageLine`, each of which picks what it needs. Unless `isSwipeableRow` is
 * false, the result is wrapped in a swipeable row whose actions depend on `muted` and
 * `isSupportGroup`. Presses and actions are reported with the room's id, and the caller changes
 * the data.
 */
import { memo } from "react"
import { View } from "react-native"
import { common, controls, MessageState, MessageType, type RoomType, SCALE } from "@/foundation"
import { rowOf } from "@/platform/inputs"
import { type SwipeActionEvent, SwipeableRow } from "../../components/SwipeableRow"
import { Text } from "../../components/Text"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { ParsedText } from "../../richText"
import { type StyleBlocks, useStyles } from "../../theme"
import type { LastMessageValues } from "../describeLastMessage"
import { LastMessage } from "../LastMessage"
import { readingDirection } from "../readingDirection"
import { withPressHandler } from "../swipeButton"
import { useMessageTime } from "../useMessageTime"
import { RoomAvatar } from "./RoomAvatar"
import { RoomName } from "./RoomName"
import { roomActions } from "./roomActions"
import { UnreadMark } from "./UnreadMark"

/** A room in a list, with its latest message. */
export const RoomRow = memo((props: RoomRowProps) => {
  const { id, muted, isSupportGroup, isSwipeableRow = true, onPressItem, onPressAction } = props
  const [styles] = useStyles([blocks])
  const row = (
    <TouchableHighlight
      testID="list_item"
      {...rowOf(id)}
      onPress={() => onPressItem?.({ id })}
      style={styles.container}
    >
      <RoomAvatar name={props.name} image={props.image} />
      <View style={styles.lines}>
        <NameLine {...props} />
        <TopicLine {...props} />
        <MessageLine {...props} />
      </View>
    </TouchableHighlight>
  )
  if (!isSwipeableRow) return row
  // The handler adds the room's id to the pressed action, because the action alone doesn't tell
  // which room it belongs to.
  return (
    <SwipeableRow
      hitSlop={{ width: 100, right: 0 }}
      rightActions={withPressHandler(roomActions({ muted, isSupportGroup }), (action) =>
        onPressAction?.({ id, action }),
      )}
    >
      {row}
    </SwipeableRow>
  )
})

export type RoomRowProps = {
  id: string
  name?: string | null
  image?: string | null
  type?: RoomType | null
  isOfficial?: boolean
  muted?: boolean
  isSupportGroup?: boolean
  /** The number of unread messages. */
  unreadCounter?: number
  /** With `searchValue`, the text that contains the match. */
  messageContent?: LastMessageValues["content"] | string
  /**
   * Only undefined becomes `MessageType.TEXT` through the default in `MessageLine`; null is passed
   * on unchanged.
   */
  messageType?: MessageType | null
  messageState?: MessageState | null
  /**
   * Also starts the line of a search match, followed by a colon.
   */
  messageCreatorName?: string | null
  messageTopicName?: string | null
  /** The date as text. */
  messageDate?: string
  /** Shows the search match instead of the latest message. */
  searchValue?: string
  isSwipeableRow?: boolean
  onPressItem?: (event: { id: string }) => void
  onPressAction?: (event: SwipeActionEvent) => void
}

/**
 * Fills the children of `RoomName` with the muted icon and the unread mark. The mark also learns
 * whether the room is muted, and its automatic left margin moves it to the right end of the line.
 * The count itself is not shown here; it only matters whether it is above 0.
 */
const NameLine = ({ name, type, isOfficial, muted = false, unreadCounter = 0 }: RoomRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <RoomName
      name={name}
      type={type}
      isOfficial={isOfficial}
      nameStyle={blocks.name}
      nameTestID={name ?? undefined}
      testID="name"
    >
      {muted && (
        <Icon
          name="volume-off"
          size={14}
          color="$neutralColor"
          testID="muted_room_icon"
          accessibilityLabel={controls.muted()}
        />
      )}
      {unreadCounter > 0 && <UnreadMark isMuted={muted} style={styles.unread} />}
    </RoomName>
  )
}

const TopicLine = ({ messageState, messageTopicName }: RoomRowProps) => {
  const [styles] = useStyles([blocks])
  // A draft keeps this line even without a topic and then shows the "not selected" text after the
  // "#". Other messages without a topic have no such line.
  if (!messageTopicName && messageState !== MessageState.DRAFT) return null
  return (
    <Text numberOfLines={1} style={styles.topic}>
      {`#${messageTopicName || common.notSelected()}`}
    </Text>
  )
}

const MessageLine = ({
  messageContent,
  messageType = MessageType.TEXT,
  messageState,
  messageCreatorName,
  messageDate,
  searchValue,
}: RoomRowProps) => {
  const [styles] = useStyles([blocks])
  // The hook keeps the text current while the row is on screen: a message from 23:50 changes from
  // a time to a date once midnight has passed.
  const time = useMessageTime(messageDate)
  // Plain text is wrapped in an object, so that both branches below can work with the same shape.
  const content = typeof messageContent === "string" ? { message: messageContent } : messageContent
  // The no-break space keeps the colon and the first word of the message together. The name is
  // also given to `readingDirection`, which skips it: a Hebrew message after "Ann" still runs from
  // right to left.
  const found = `${messageCreatorName ?? ""}:\u00A0${content?.message ?? ""}`
  // An empty `searchValue` counts as no search and shows the latest message.
  return (
    <View style={styles.line}>
      <View style={styles.message}>
        {searchValue ? (
          <ParsedText
            {...readingDirection(found, messageCreatorName)}
            disableCallback
            numberOfLines={4}
            searchValue={searchValue}
            style={blocks.found}
            styleSearch={blocks.match}
          >
            {found}
          </ParsedText>
        ) : (
          <LastMessage
            type={messageType}
            state={messageState}
            content={content}
            creatorName={messageCreatorName}
          />
        )}
      </View>
      <Text style={styles.time}>{time}</Text>
    </View>
  )
}

/**
 * With `SCALE` 1 the name takes at most 60% of its line and the message needs a width of 100. With
 * 2 the limit would be 120% and is capped at 100%, while the message needs 200. The wrapping of
 * `line` is what lets the time move down.
 */
const blocks = {
  container: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 70 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  lines: { flex: 1, alignItems: "flex-start", gap: 2 },
  // With a large text size, the name may fill the whole line.
  name: { maxWidth: `${Math.min(60 * SCALE, 100)}%` },
  unread: { marginLeft: "auto", paddingLeft: 4 },
  line: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "baseline",
    columnGap: 8,
    width: "100%",
  },
  topic: { color: "$darkColor", fontSize: "$smallFontSize", fontWeight: "600" },
  // With a large text size, the text takes the whole line and the time moves below it.
  message: { flex: 1, minWidth: 100 * SCALE, alignItems: "flex-start" },
  found: { color: "$neutralColor", fontSize: "$smallFontSize", pointerEvents: "none" },
  match: { fontSize: "$smallFontSize" },
  time: { marginLeft: "auto", color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
