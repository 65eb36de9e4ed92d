/*
 * Lays out a button with pictures and texts, followed by a menu icon. The button and the icon are
 * siblings, so a press on the menu doesn't count as one on the avatar, and both handlers receive
 * the whole message. Either handler may be missing, in which case the press does nothing.
 */
import { View } from "react-native"
import { controls, getTopicDisplayName } from "@/foundation"
import {
  Avatar,
  Icon,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useMessageTime,
  useStyles,
} from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** The header of a post in a feed: room, topic, author and time. */
export const FeedHeader = ({
  message,
  date,
  topicName,
  creatorName,
  creatorAvatar,
  roomName,
  roomImage,
  onPressAvatar,
  onPressActionsMenu,
}: VerticalListItemProps) => {
  const [styles] = useStyles([blocks])
  const time = useMessageTime(date)
  // If this is empty, the room's name stands alone, without a `#`.
  const topic = getTopicDisplayName(topicName)
  return (
    <View style={styles.line}>
      <TouchableOpacity onPress={() => onPressAvatar?.({ message })} style={styles.header}>
        <View>
          <Avatar rounded={6} size={34} source={{ uri: roomImage }} title={roomName} />
          <Avatar
            rounded
            containerStyle={blocks.sender}
            size={18}
            source={{ uri: creatorAvatar }}
            title={creatorName}
          />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.room}>
            {roomName}
            {topic ? <Text style={styles.topic}>{` #${topic}`}</Text> : null}
          </Text>
          <View style={styles.origin}>
            <Text numberOfLines={1} style={styles.name}>
              {creatorName}
            </Text>
            <Text style={styles.time}>{time}</Text>
          </View>
        </View>
      </TouchableOpacity>
      <Icon
        accessibilityLabel={controls.more()}
        color="$neutralColor"
        containerStyle={blocks.menu}
        name="more-bold"
        onPress={(event) => {
          // Otherwise the browser's default action for the click would follow, such as opening a
          // link around the icon.
          event.preventDefault()
          onPressActionsMenu?.({ message })
        }}
      />
    </View>
  )
}

/**
 * The negative offsets let the creator's picture stick out by 6 to the right and 4 below the
 * room's. In the second row only `name` may shrink, so a long name is cut off while the time stays
 * whole.
 */
const blocks = {
  line: { flexDirection: "row", alignItems: "flex-start", gap: 8 },
  header: { flex: 1, flexDirection: "row", alignItems: "center", gap: 12 },
  sender: {
    position: "absolute",
    right: -6,
    bottom: -4,
    borderWidth: 1,
    borderColor: "#fff",
  },
  texts: { flex: 1 },
  room: { color: "$darkColor", fontSize: "$smallUpFontSize", fontWeight: "bold" },
  topic: { color: "$neutralColor", fontWeight: "normal" },
  origin: { flexDirection: "row", gap: 4 },
  name: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize" },
  time: { color: "$neutralColor", fontSize: "$smallFontSize" },
  menu: { transform: [{ rotate: "270deg" }] },
} satisfies StyleBlocks
