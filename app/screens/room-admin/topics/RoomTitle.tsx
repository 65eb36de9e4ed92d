/*
 * Draws the middle of a header bar: the room's picture beside its name, with the number of members
 * below. While there is no connection, a waiting notice takes the place of the number, and the
 * picture and name stay.
 */
import { View } from "react-native"
import type { Room } from "@/data/protocol"
import { common } from "@/foundation"
import { useIsConnected } from "@/platform/network"
import {
  fontSizeInBar,
  RoomAvatar,
  type StyleBlocks,
  sizeInBar,
  Text,
  useStyles,
  WaitingForNetwork,
} from "@/ui"

/** The picture and name of the room, and its number of members. */
export const RoomTitle = ({ room }: { room: Room }) => {
  const [styles] = useStyles([blocks])
  const isConnected = useIsConnected()
  const { name, image, membersCount } = room
  return (
    <View style={styles.container}>
      <View testID="topic_avatar">
        <RoomAvatar size={sizeInBar(60, 60)} name={name} image={image} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} role="heading" testID="topic_name_data" style={styles.name}>
          {name}
        </Text>
        {isConnected ? (
          <Text numberOfLines={1} testID="topic_members_count" style={styles.count}>
            {common.members({ count: membersCount })}
          </Text>
        ) : (
          <WaitingForNetwork style={styles.count} />
        )}
      </View>
    </View>
  )
}

/**
 * `minWidth: 0` lets the column of texts become narrower than its content. Without it, a long name
 * could push beyond the bar instead of being cut off after one line.
 */
const blocks = {
  container: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { color: "$toolbarColor", fontSize: fontSizeInBar(18), fontWeight: "bold" },
  count: { color: "$neutralColor", fontSize: fontSizeInBar(14, 5) },
} satisfies StyleBlocks
