/*
 * Shows a topic's sound state as an icon next to a button that names the opposite action. It keeps
 * no state: a press calls muteTopic, and the row changes when a new muted value arrives. A missing
 * value counts as not muted.
 */
import { type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { VerticalListItemMeta } from "../system/VerticalListItemMeta"
import { messages } from "./messages"

/** Offers to silence a topic, or to hear it again. */
export const RenderTopicNotificationListItem = ({ muted, muteTopic }: TopicNotificationProps) => {
  const [styles] = useStyles([blocks])
  return (
    <VerticalListItemMeta iconName={muted ? "volume-off" : "volume-on"}>
      <TouchableOpacity testID="mute_topic_button" onPress={muteTopic} style={styles.target}>
        <Text style={styles.text}>{muted ? messages.unmute() : messages.mute()}</Text>
      </TouchableOpacity>
    </VerticalListItemMeta>
  )
}

type TopicNotificationProps = { muted?: boolean; muteTopic?: () => void }

/**
 * The negative margins take 18 off the minimum height of 40, so the button claims 22 in the
 * layout.
 */
const blocks = {
  // Easier to hit than to see.
  target: { justifyContent: "center", minHeight: 40, marginVertical: -9 },
  text: { color: "$primaryColor", fontSize: "$smallFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
