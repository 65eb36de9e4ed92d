/*
 * Draws a room as a pressable header and, when it is the open one, a scrollable list of its topics
 * below. The row holds no state: a press reports the room's id, and the row opens once the parent
 * passes that id back as activeRoomId. A press on a topic reports the room and the topic together.
 */
import { memo } from "react"
import { ScrollView, View } from "react-native"
import { common, getTopicDisplayName, RoomType } from "@/foundation"
import { ForwardMessageHeader, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { findCompanion, type RoomMember } from "./findCompanion"

/** A room to which a message can be forwarded. The active room shows its topics. */
export const RenderedGroupsForwardMessageListItem = memo(
  (props: GroupsForwardMessageListItemProps) => {
    const { id, topics = [], activeRoomId, onPressItem, onTopicPress } = props
    const [styles] = useStyles([blocks])
    // For a direct room, name and picture come from findCompanion and not from the room. Spreading
    // its result into a new object turns undefined into {}, so destructuring doesn't fail and both
    // fields are simply undefined.
    const { name, avatar: image } =
      props.type === RoomType.DIRECT
        ? { ...findCompanion(props) }
        : { name: props.name, avatar: props.image }
    // The active room stays closed while it has no topics: with an empty list the length check
    // gives false, so neither the list nor the expanded state appears.
    const isOpen = activeRoomId === id && topics.length > 0
    return (
      <View style={styles.container}>
        <TouchableHighlight
          aria-expanded={isOpen}
          onPress={() => onPressItem?.({ id })}
          testID="roomName"
        >
          <ForwardMessageHeader
            roomName={name}
            roomImage={image}
            topicName={common.defaultTopicName()}
            isShowTopics={isOpen}
          />
        </TouchableHighlight>
        {isOpen && (
          <ScrollView style={styles.topics}>
            {topics.map((topic) => (
              <TouchableHighlight
                key={topic.id}
                onPress={() => onTopicPress?.({ roomId: id, topicId: topic.id })}
                style={styles.topic}
              >
                <Text numberOfLines={1} style={styles.name}>
                  {`#${getTopicDisplayName(topic.name)}`}
                </Text>
              </TouchableHighlight>
            ))}
          </ScrollView>
        )}
      </View>
    )
  },
)

export type GroupsForwardMessageListItemProps = {
  id: string
  name?: string | null
  image?: string | null
  type?: RoomType | null
  topics?: readonly { id: string; name?: string | null }[]
  members?: readonly (RoomMember | null | undefined)[]
  viewer?: { id: string } | null
  activeRoomId?: string
  onPressItem?: (event: { id: string }) => void
  onTopicPress?: (event: { roomId: string; topicId: string }) => void
}

const blocks = {
  container: { backgroundColor: "#fff" },
  topics: { maxHeight: 240 },
  // Aligns the topic with the name of the room.
  topic: { justifyContent: "center", minHeight: 44, paddingLeft: 70, paddingRight: 16 },
  name: { color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
