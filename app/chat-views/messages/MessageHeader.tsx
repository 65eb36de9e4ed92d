/*
 * Turns the props of a message into the line above its content. MessageHeader passes the texts on
 * to HeaderLine and puts MessageStatus in its status slot. MessageStatus combines the delivery
 * icon with the view count, and becomes a button when there are views and a handler to show them.
 */
import { View } from "react-native"
import { getTopicDisplayName, MessageState, SCALE } from "@/foundation"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { chooseStatus, nameStatus } from "./chooseStatus"
import { HeaderLine, headerNote } from "./HeaderLine"
import { isReadByName } from "./nameMessage"
import { texts } from "./texts"

/** The author, topic, status and time of a message. */
export const MessageHeader = (props: VerticalListItemProps & { time?: string }) => (
  <HeaderLine
    topic={props.isServiceTopic ? getTopicDisplayName(props.topicName) : undefined}
    name={props.creatorName}
    isEdited={props.state === MessageState.EDITED}
    status={<MessageStatus {...props} />}
    time={props.time}
    isNamed={isReadByName(props)}
  />
)

const MessageStatus = (props: VerticalListItemProps) => {
  const { message, views, onPressViewsCounter } = props
  const [styles] = useStyles([blocks])
  const status = chooseStatus(props)
  // Without a status the view count is hidden too, even if there are views.
  if (!status) return null
  // With a handler and 0 views the status stays a plain view. With 12 views it becomes a button
  // whose label contains the 12, so the icon inside gets no label of its own.
  const isButton = onPressViewsCounter !== undefined && views > 0
  const content = (
    <>
      {views > 0 && <Text style={styles.note}>{views}</Text>}
      <Icon
        {...status}
        color="$neutralColor"
        accessibilityLabel={isButton ? undefined : nameStatus(status)}
      />
    </>
  )
  if (!isButton) {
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
      accessibilityLabel={`${texts.viewers()} ${views}`}
    >
      {content}
    </TouchableOpacity>
  )
}

const blocks = {
  note: headerNote,
  status: { flexDirection: "row", alignItems: "center", gap: 4 * SCALE },
  // Padding with a negative margin enlarges the touch area without changing the layout.
  target: { padding: 16, margin: -16 },
} satisfies StyleBlocks
