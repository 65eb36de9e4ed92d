/*
 * Shows a room's picture, name, member count and up to three lines of description, all in one
 * touchable. A press reports the room's id through the optional callback; joining itself is up to
 * the caller.
 */
import { memo } from "react"
import { View } from "react-native"
import { formatNumber, type RoomType } from "@/foundation"
import { Text } from "../../components/Text"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { RoomAvatar } from "./RoomAvatar"
import { RoomName } from "./RoomName"

/** A room that the user can join. */
export const PublicRoomRow = memo(
  ({
    id,
    name,
    description,
    image,
    type,
    isPublic = false,
    membersCount = 0,
    onPressItem,
  }: PublicRoomRowProps) => {
    const [styles] = useStyles([blocks])
    // A room that is not public is drawn at half opacity but can still be pressed. The opacity is
    // on the inner view, so the white background of the row stays opaque. As `isPublic` defaults
    // to false, leaving it out dims the room too.
    return (
      <TouchableHighlight
        testID="public_rooms_list_item"
        onPress={() => onPressItem?.({ id })}
        style={styles.container}
      >
        <View style={[styles.content, !isPublic && styles.hidden]}>
          <RoomAvatar name={name} image={image} />
          <View style={styles.lines}>
            <RoomName name={name} type={type} nameTestID="public_rooms_list_item__name">
              <View style={styles.members}>
                <Text style={styles.count}>{formatNumber(membersCount)}</Text>
                <Icon name="person" size={14} color="$neutralColor" />
              </View>
            </RoomName>
            <Text
              numberOfLines={3}
              style={styles.description}
              testID="public_rooms_list_item__description"
            >
              {description}
            </Text>
          </View>
        </View>
      </TouchableHighlight>
    )
  },
)

export type PublicRoomRowProps = {
  id: string
  name?: string | null
  description?: string | null
  image?: string | null
  type?: RoomType | null
  /** Whether all users can find the room. */
  isPublic?: boolean
  /**
   * Shown even when it is 0, which is also the default.
   */
  membersCount?: number
  onPressItem?: (event: { id: string }) => void
}

/**
 * The automatic left margin of `members` pushes the count to the right end. This relies on
 * `RoomName` placing its children in a row of full width.
 */
const blocks = {
  container: { paddingVertical: 12, paddingHorizontal: 16, backgroundColor: "#fff" },
  content: { flexDirection: "row", gap: 12 },
  hidden: { opacity: 0.5 },
  lines: { flex: 1, gap: 4 },
  members: { flexDirection: "row", alignItems: "center", gap: 4, marginLeft: "auto" },
  count: { color: "$neutralColor", fontSize: "$smallFontSize" },
  description: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
