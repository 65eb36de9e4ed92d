/*
 * Shows who the room is at the top of the summary: its picture, its name and a line about its
 * kind. The right to edit is decided by the parent and applied to both the picture and the name. A
 * new name goes from the editor straight to the service, and this component keeps no copy, so the
 * headline changes when a changed room is passed in.
 */
import { View } from "react-native"
import { useApi } from "@/data/hooks"
import { type Room, VisibleTextJSONSchema } from "@/data/protocol"
import { common, MAX_ROOM_NAME_LENGTH, RoomType, SCALE } from "@/foundation"
import { editValue } from "@/screens/edit"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { RoomPicture } from "./RoomPicture"
import { texts } from "./texts"

/** The picture, name and kind of the room. */
export const RoomHeadline = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const [styles] = useStyles([blocks])
  const updateRoom = useApi("updateRoom")
  const { id, name } = room
  // A room without a name starts the editor with an empty text. `VisibleTextJSONSchema` checks the
  // input, and the maximum length is also set on the field itself.
  const editName = () =>
    editValue({
      title: texts.roomName(),
      value: name ?? "",
      schema: VisibleTextJSONSchema,
      inputProps: { maxLength: MAX_ROOM_NAME_LENGTH, isWrapped: true },
      // Returns the promise of the request, so the editor can learn how saving went. `name` is the
      // edited one here.
      save: (name) => updateRoom({ id, name }),
    })
  // Built once for both cases below, so the name looks the same whether or not it can be pressed.
  const title = (
    <Text h4 style={styles.name}>
      {name}
    </Text>
  )
  return (
    <View style={styles.headline}>
      <RoomPicture room={room} isEditable={isEditable} />
      <View style={styles.texts}>
        {isEditable ? (
          <TouchableOpacity
            accessibilityLabel={`${texts.roomName()}: ${name}`}
            onPress={editName}
            style={blocks.target}
          >
            {title}
          </TouchableOpacity>
        ) : (
          title
        )}
        <View style={styles.kind}>
          <Text style={styles.secondary}>{describeKind(room)}</Text>
          {room.isOfficial && (
            <>
              <Icon name="official" size={15} color="$primaryColor" />
              <Text style={styles.secondary}>{common.officialGroup()}</Text>
            </>
          )}
        </View>
      </View>
    </View>
  )
}

/**
 * The order matters: a direct room is named before `opened` is looked at, so it isn't called open
 * or closed. Types other than direct and channel fall through to the group wording; a private room
 * that isn't opened would read as a closed group.
 */
const describeKind = ({ type, opened }: Room): string => {
  if (type === RoomType.DIRECT) return common.direct()
  if (type === RoomType.CHANNEL) return opened ? common.openChannel() : common.closedChannel()
  return opened ? common.openGroup() : common.closedGroup()
}

const blocks = {
  // Padding with a negative margin enlarges the touch area without changing the layout.
  target: { paddingVertical: 9, marginVertical: -9 },
  headline: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    gap: 16,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  // Large letters move the texts below the picture, where long words fit.
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 180 * SCALE, gap: 2 },
  name: { color: "$darkColor" },
  kind: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 4 },
  secondary: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
