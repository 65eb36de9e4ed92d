/*
 * Draws a topic as a tab: an icon for the two service topics that `topicIcon` knows, or else the
 * name. Small marks follow for muting, locking, unread messages and the menu, depending on whether
 * the tab is active. The tab also measures itself and reports its place through
 * `measureTopicView`, after layout and again at a press, before it reports the press itself. The
 * active state comes from the parent.
 */
import { memo, useRef } from "react"
import type { GestureResponderEvent, View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { Badge } from "../../components/Badge"
import { Text } from "../../components/Text"
import { TouchableOpacity } from "../../components/Touchable"
import { useColumnWidth } from "../../hooks"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { topicIcon } from "./topicIcon"

/** A topic in the tab bar above the messages of a room. */
export const TopicTab = memo((props: TopicTabProps) => {
  const { id, name, muted, isLocked, isActive = false, roomMuted, isServiceTopic } = props
  const { unreadCounter = 0, disableActions, onPressItem, measureTopicView } = props
  const [styles] = useStyles([blocks])
  // Limits the length of a name. With a width of 360 a name gets at most 120 at a SCALE of 1, and
  // 180 at any larger SCALE.
  const width = useColumnWidth()
  const tab = useRef<View>(null)
  // An unread count takes precedence over the muted mark. `Boolean` turns a missing `muted` into
  // false, since `topicIcon` expects a real boolean.
  const isMuteShown = Boolean(muted) && unreadCounter === 0
  // Undefined for an ordinary topic, which makes the tab show its name instead. The bell shows
  // muting by its own shape, so it depends on `isMuteShown` too.
  const icon = topicIcon(id, { isActive, isMuteShown })
  const color = isActive ? "$darkColor" : "$neutralColor"
  // Only decides whether the "more" icon is drawn. A press is reported to `onPressItem` in any
  // case.
  const hasMenu = isActive && !isServiceTopic && !disableActions

  // Does nothing while the tab isn't mounted. The platform passes the values in this fixed order,
  // with the size before the page position, and the `width` here is the tab's, not the column's.
  const measure = () =>
    tab.current?.measure((x, y, width, height, pageX, pageY) =>
      measureTopicView?.({ x, y, width, height, pageX, pageY }),
    )
  // An icon has no text, so the name becomes the label. With a visible name the label stays
  // undefined, and the accessible name is formed from the content, such as "News Chat paused" for
  // a locked topic.
  return (
    <TouchableOpacity
      ref={tab}
      accessibilityRole="tab"
      aria-selected={isActive}
      accessibilityLabel={icon && name}
      onLayout={measure}
      onPress={(event) => {
        // Measure again, because the user may have scrolled the tabs.
        measure()
        onPressItem?.({ id }, event)
      }}
      style={[styles.container, isActive && styles.active, hasMenu && styles.withMenu]}
      testID={name}
    >
      {icon ? (
        <Icon {...icon} color={color} />
      ) : (
        <Text
          numberOfLines={1}
          style={[
            styles.name,
            isActive && styles.activeName,
            { maxWidth: width / (SCALE > 1 ? 2 : 3) },
          ]}
          testID={isActive ? "active" : "inactive"}
        >
          {name}
        </Text>
      )}
      {!isServiceTopic && isMuteShown && (
        <Icon
          name="volume-off-filled"
          size={16}
          color={color}
          testID="muted_icon"
          accessibilityLabel={controls.muted()}
        />
      )}
      {!isServiceTopic && isLocked && (
        <Icon
          name="admin-posting-filled"
          size={18}
          color={color}
          testID="lock_icon"
          accessibilityLabel={controls.paused()}
        />
      )}
      {!isActive && unreadCounter > 0 && (
        <Badge
          value={unreadCounter}
          accessibilityLabel={`${controls.unread()}: ${unreadCounter}`}
          badgeStyle={[blocks.badge, (muted || roomMuted) && blocks.mutedBadge]}
          textStyle={blocks.badgeText}
        />
      )}
      {hasMenu && <Icon name="more-bold" size={14} color="$darkColor" testID="more_icon" />}
    </TouchableOpacity>
  )
})

export type TopicTabProps = {
  id: string
  name: string
  muted?: boolean
  isLocked?: boolean
  isActive?: boolean
  /**
   * Only changes the colour of the unread badge. The muted icon depends on the topic's own
   * `muted`.
   */
  roomMuted?: boolean
  unreadCounter?: number
  /** One of the two topics that every room has. */
  isServiceTopic?: boolean
  /** Disables the topic's menu. */
  disableActions?: boolean
  /** The event contains the position for a menu. */
  onPressItem?: (topic: { id: string }, event: GestureResponderEvent) => void
  /** Called with the tab's position after layout and before `onPressItem`. */
  measureTopicView?: (place: Place) => void
}

/**
 * `x` and `y` are relative to the parent, `pageX` and `pageY` to the page, so only the latter
 * change when the tabs are scrolled.
 */
type Place = Record<"x" | "y" | "width" | "height" | "pageX" | "pageY", number>

/**
 * The transparent border reserves the 2 points that the active tab's line needs, so a tab keeps
 * its height when it becomes active. The badge's radius of 11 is more than half its height of 18,
 * which rounds its ends fully.
 */
const blocks = {
  container: {
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    minWidth: 40,
    minHeight: 40,
    paddingLeft: 8,
    paddingRight: 8,
    borderBottomWidth: 2,
    borderBottomColor: "transparent",
  },
  active: { borderBottomColor: "$darkColor" },
  withMenu: { paddingRight: 0 },
  name: { color: "$neutralColor", fontSize: "$middleFontSize" },
  activeName: { color: "$darkColor" },
  badge: {
    height: 18 * SCALE,
    minWidth: 18 * SCALE,
    borderRadius: 11 * SCALE,
    backgroundColor: "$primaryColor",
  },
  mutedBadge: { backgroundColor: "$neutralLighterColor" },
  badgeText: { fontSize: "$epicTinyFontSize" },
} satisfies StyleBlocks
