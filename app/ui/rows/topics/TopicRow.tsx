/*
 * Draws a topic as two lines that can be pressed and swiped. The first line holds the name and
 * either a muted icon or an unread badge, the second the author's picture, the latest message and
 * its time. `topicActions` derives the swipe actions from the same props, and `withPressHandler`
 * gives them a handler that adds the topic's id. The row keeps no state of its own, so a change of
 * muting or following appears when new props arrive.
 */
import { parseISO } from "date-fns"
import { memo } from "react"
import { View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { Avatar } from "../../components/Avatar"
import { Badge } from "../../components/Badge"
import { type SwipeActionEvent, SwipeableRow } from "../../components/SwipeableRow"
import { Text } from "../../components/Text"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import type { LastMessageValues } from "../describeLastMessage"
import { LastMessage } from "../LastMessage"
import { withPressHandler } from "../swipeButton"
import { useMessageTime } from "../useMessageTime"
import { type TopicRights, topicActions } from "./topicActions"

/** A topic in the list of a room's topics, with its latest message. */
export const TopicRow = memo((props: TopicRowProps) => {
  // The defaults decide what the first line shows. A muted topic with 0 unread messages gets the
  // icon, a muted one with 3 gets a badge in the neutral colour, and one that is neither muted nor
  // unread gets nothing.
  const { id, name, image, muted = false, unreadCounter = 0, onPressItem, onPressAction } = props
  const [styles] = useStyles([blocks])
  // `parseISO` yields an invalid date for a missing or malformed text, which is not the same day
  // as today, so no time format is chosen. The hook also follows the change of day, which renders
  // the row again at midnight although `memo` sees the same props.
  const time = useMessageTime(props.messageDate, parseISO)
  // An empty list stays empty in `withPressHandler`, so the row can be wrapped in `SwipeableRow`
  // in both cases.
  const actions = onPressAction ? topicActions(props) : []
  // The name may take more lines as SCALE grows: one at 1, but two at 1.5, because
  // `Math.round(1.5)` is 2.
  return (
    <SwipeableRow
      rightActions={withPressHandler(actions, (action) => onPressAction?.({ id, action }))}
    >
      <TouchableHighlight
        onPress={() => onPressItem?.({ id })}
        style={styles.container}
        testID={name}
      >
        <View style={styles.line}>
          <Text numberOfLines={Math.round(SCALE)} style={styles.name}>{`#${name}`}</Text>
          {muted && unreadCounter === 0 && (
            <Icon
              name="volume-off"
              size={12}
              color="$neutralColor"
              testID="muted_icon"
              accessibilityLabel={controls.muted()}
            />
          )}
          {unreadCounter > 0 && (
            <Badge
              value={unreadCounter}
              accessibilityLabel={`${controls.unread()}: ${unreadCounter}`}
              badgeStyle={muted ? blocks.mutedBadge : blocks.badge}
              style={styles.unread}
            />
          )}
        </View>
        <View style={[styles.line, styles.wrapping]}>
          {image && <Avatar size={20} rounded inverseColor source={{ uri: image }} />}
          <View style={styles.message}>
            <LastMessage
              type={props.messageType}
              state={props.messageState}
              content={props.messageContent}
              creatorName={props.messageCreatorName}
            />
          </View>
          <Text style={styles.time}>{time}</Text>
        </View>
      </TouchableHighlight>
    </SwipeableRow>
  )
})

export type TopicRowProps = TopicRights & {
  id: string
  /**
   * Also the row's `testID`, and shown with a leading "#", so pass it without one.
   */
  name: string
  /** The picture of the latest message's author. */
  image?: string | null
  unreadCounter?: number
  /**
   * This type and the next two are taken from `LastMessageValues`, so they follow any change
   * there.
   */
  messageContent?: LastMessageValues["content"]
  messageType?: LastMessageValues["type"]
  messageState?: LastMessageValues["state"]
  messageCreatorName?: string | null
  /** In ISO 8601. Otherwise the date is shown even for today's messages. */
  messageDate?: string
  /**
   * Keep the identity of this function stable between renders, because `memo` compares props
   * shallowly and a new function draws the row again.
   */
  onPressItem?: (event: { id: string }) => void
  /** Without it, the row has no swipe actions. */
  onPressAction?: (event: SwipeActionEvent) => unknown
}

/**
 * The row's own views use these blocks through `useStyles`, but the badge colours go to `Badge` as
 * they stand here.
 */
const blocks = {
  container: {
    gap: 6,
    justifyContent: "center",
    minHeight: 64,
    paddingVertical: 10,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  name: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  unread: { marginLeft: "auto" },
  badge: { backgroundColor: "$primaryColor" },
  mutedBadge: { backgroundColor: "$neutralColor" },
  wrapping: { flexWrap: "wrap" },
  // With a large text size, the text takes the whole line and the time moves below it.
  message: { flex: 1, minWidth: 100 * SCALE, alignItems: "flex-start" },
  time: { marginLeft: "auto", color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
