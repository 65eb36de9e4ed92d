/*
 * Draws the middle of the chat's bar in one of two forms. With `isTopicUnfollowed` it is a single
 * line of text that can't be pressed; otherwise a picture and a block of two lines stand side by
 * side, each with its own press handler. The component holds no state of its own: its texts arrive
 * ready to show, and the parent decides what `toggleRoomsVisibility` does.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import {
  Avatar,
  fontSizeInBar,
  Icon,
  type StyleBlocks,
  sizeInBar,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { texts } from "../texts"

/**
 * The names of the room and the topic. A press on the picture shows the other rooms, a press on the
 * names the information about this room.
 */
export const Title = (props: TitleProps) => {
  const { roomId, roomName, image, topic, roomMembersCount, toggleRoomsVisibility } = props
  const { isTopicUnfollowed, isOfficial, isSupportGroup, isNotificationChannel } = props
  const [styles] = useStyles([blocks])
  // This return has to stay below `useStyles`, because hooks must run in the same order when the
  // flag changes between renders.
  if (isTopicUnfollowed) {
    return (
      <Text testID="topic_name" numberOfLines={1} role="heading" style={styles.name}>
        {topic}
      </Text>
    )
  }
  // Without information to open, the block still shows its texts but is disabled and gives up the
  // button role, so that it isn't announced as something to press.
  const hasInfo = !isSupportGroup && !isNotificationChannel
  return (
    <View style={styles.container}>
      <TouchableOpacity
        testID="room_avatar"
        accessibilityLabel={texts.rooms()}
        onPress={toggleRoomsVisibility}
        style={styles.avatar}
      >
        <Avatar
          size={sizeInBar(36, 44)}
          rounded={6}
          title={roomName}
          source={image ? { uri: image } : undefined}
        />
      </TouchableOpacity>
      <TouchableOpacity
        disabled={!hasInfo}
        role={hasInfo ? "button" : "none"}
        onPress={() => Navigation.navigate("RoomInfo", { roomId })}
        style={styles.texts}
      >
        <View style={styles.line}>
          <Text numberOfLines={1} role="heading" style={styles.name} testID="room_title">
            {roomName}
          </Text>
          {isOfficial && <Icon name="official" size={sizeInBar(15, 20)} color="$primaryColor" />}
        </View>
        <View style={styles.line}>
          {!isNotificationChannel && (
            <>
              <Icon name="person-filled" size={sizeInBar(15, 20)} color="$neutralColor" />
              <Text style={styles.count} testID="room_members-count">
                {roomMembersCount}
              </Text>
            </>
          )}
          <Text numberOfLines={1} style={styles.topic} testID="room_sub-title">
            {topic}
          </Text>
        </View>
      </TouchableOpacity>
    </View>
  )
}

type TitleProps = {
  roomId: string
  roomName: string
  /**
   * If this is missing, null or empty, the avatar gets no source and has only the room's name to
   * go by.
   */
  image?: string | null
  /** The text below the room's name, see `describeTopic`. */
  topic: string
  roomMembersCount: number
  /** The topic was deleted, or the viewer doesn't follow it. Only its name is shown then. */
  isTopicUnfollowed: boolean
  isOfficial: boolean
  isSupportGroup: boolean
  isNotificationChannel: boolean
  toggleRoomsVisibility: () => void
}

/**
 * `minWidth: 0` and `flexShrink` let long names become narrower than their content, so they are
 * cut off within one line instead of widening the bar. The count has no `flexShrink`, so the topic
 * gives way first. In `texts`, the margin of -4 cancels the padding of 4 and the letters stay in
 * place.
 */
const blocks = {
  container: { flexDirection: "row", alignItems: "center", gap: 6, minWidth: 0 },
  avatar: {
    alignItems: "center",
    justifyContent: "center",
    minWidth: 40,
    minHeight: 40,
  },
  texts: {
    flex: 1,
    minWidth: 0,
    minHeight: 40,
    justifyContent: "center",
    // Keeps the keyboard's focus outline away from the letters.
    paddingHorizontal: 4,
    marginHorizontal: -4,
  },
  line: { flexDirection: "row", alignItems: "center", gap: 4 * SCALE },
  name: { flexShrink: 1, color: "$toolbarColor", fontSize: fontSizeInBar(16), fontWeight: "bold" },
  count: { color: "$neutralColor", fontSize: fontSizeInBar(12, 5) },
  topic: { flexShrink: 1, color: "$neutralColor", fontSize: fontSizeInBar(12, 5) },
} satisfies StyleBlocks
