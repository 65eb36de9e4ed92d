import { View } from "react-native"
import { common, getTopicDisplayName, MessageState } from "@/foundation"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { useMessageTime } from "@/ui/rows"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { chooseStatus } from "./chooseStatus"

/** Who wrote a message, into which topic, and when. */
export const MessageHeader = (props: VerticalListItemProps) => {
  const { state, isServiceTopic, topicName, creatorName } = props
  const [styles] = useStyles([blocks])
  const time = useMessageTime(props.date)
  return (
    <View style={styles.line}>
      <View
        style={[styles.sender, isServiceTopic && styles.topicAndSender]}
        testID="message_sender"
      >
        {isServiceTopic && (
          <Text numberOfLines={1} style={styles.topic}>
            {`#${getTopicDisplayName(topicName)} `}
          </Text>
        )}
        <Text numberOfLines={1} style={styles.name}>
          {creatorName}
        </Text>
      </View>
      <View style={styles.delivery} testID="delivery_info">
        {state === MessageState.EDITED && (
          <Text style={styles.note} testID="edited">{`(${common.edited()})`}</Text>
        )}
        <MessageStatus {...props} />
        <Text style={styles.note} testID="time">
          {time}
        </Text>
      </View>
    </View>
  )
}

const MessageStatus = (props: VerticalListItemProps) => {
  const { message, views, onPressViewsCounter } = props
  const [styles] = useStyles([blocks])
  const status = chooseStatus(props)
  if (!status) return null
  const content = (
    <>
      {views > 0 && <Text style={styles.note}>{views}</Text>}
      <Icon {...status} color="$neutralColor" />
    </>
  )
  if (!onPressViewsCounter || !views) {
    return (
      <View style={styles.status} testID={status.name}>
        {content}
      </View>
    )
  }
  return (
    <TouchableOpacity
      onPress={() => onPressViewsCounter({ message })}
      style={[styles.status, styles.target]}
      testID={status.name}
    >
      {content}
    </TouchableOpacity>
  )
}

const blocks = {
  // Large texts take a second line.
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 8 },
  sender: { flexDirection: "row", maxWidth: "45%" },
  topicAndSender: { width: "45%" },
  topic: { maxWidth: "60%", color: "$darkColor", fontSize: "$smallFontSize", whiteSpace: "pre" },
  name: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "bold" },
  delivery: { flexDirection: "row", alignItems: "center", gap: 4, marginLeft: "auto" },
  note: { color: "$neutralColor", fontSize: "$tinyFontSize" },
  status: { flexDirection: "row", alignItems: "center", gap: 4 },
  // Easier to hit than to see.
  target: { padding: 16, margin: -16 },
} satisfies StyleBlocks
