import { type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { VerticalListItemMeta } from "../system/VerticalListItemMeta"
import { texts } from "./texts"

/** A button that mutes or unmutes a topic. */
export const RenderTopicNotificationListItem = ({ muted, muteTopic }: TopicNotificationProps) => {
  const [styles] = useStyles([blocks])
  return (
    <VerticalListItemMeta iconName={muted ? "volume-off" : "volume-on"}>
      <TouchableOpacity testID="mute_topic_button" onPress={muteTopic} style={styles.target}>
        <Text style={styles.text}>{muted ? texts.unmute() : texts.mute()}</Text>
      </TouchableOpacity>
    </VerticalListItemMeta>
  )
}

type TopicNotificationProps = { muted?: boolean; muteTopic?: () => void }

const blocks = {
  // A negative margin enlarges the touch area without changing the layout.
  target: { justifyContent: "center", minHeight: 40, marginVertical: -9 },
  text: { color: "$primaryColor", fontSize: "$smallFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
