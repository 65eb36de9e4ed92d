/*
 * Renders one pressable row that sums up a list of topics with a heading, an icon and the joined
 * names. `mode` picks the heading and icon and is passed on to the `RoomInactiveTopics` route, so
 * the screen that opens shows the same kind. `TopicList` filters the topics beforehand and leaves
 * the row out when there are none.
 */
import { View } from "react-native"
import type { Topic } from "@/data/protocol"
import { getTopicDisplayName, InactiveTopicType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { texts } from "./texts"

/** Names the unfollowed or the deleted topics. Pressing it opens their list. */
export const InactiveTopicsRow = ({ roomId, mode, topics }: InactiveTopicsRowProps) => {
  const [styles] = useStyles([blocks])
  // A mode other than UNFOLLOWED gets the wording and the icon of deleted topics.
  const isUnfollowed = mode === InactiveTopicType.UNFOLLOWED
  return (
    <TouchableHighlight
      onPress={() => Navigation.navigate("RoomInactiveTopics", { roomId, mode })}
      style={styles.row}
    >
      <Text style={styles.title}>
        {isUnfollowed ? texts.unfollowedTopics() : texts.deletedTopics()}
      </Text>
      <View style={styles.line}>
        <Icon name={isUnfollowed ? "eye-crossed" : "trash"} size={18} color="$neutralColor" />
        <Text numberOfLines={3} style={styles.names}>
          {topics.map(({ name }) => `#${getTopicDisplayName(name)}`).join(", ")}
        </Text>
      </View>
    </TouchableHighlight>
  )
}

type InactiveTopicsRowProps = {
  roomId: string
  mode: InactiveTopicType
  /**
   * Has to match `mode` already, as the row doesn't filter.
   */
  topics: readonly Topic[]
}

const blocks = {
  row: { gap: 6, paddingVertical: 12, paddingHorizontal: 16, backgroundColor: "#fff" },
  title: { color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  line: { flexDirection: "row", alignItems: "center", gap: 8 },
  names: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
