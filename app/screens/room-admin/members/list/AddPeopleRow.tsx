/*
 * Draws a row that ends with the room's name and opens `MembersAdd` when it is pressed. `RoomInfo`
 * is given as the `path`, so the chosen people reach that screen as route parameters, together
 * with the `roomId`.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { texts } from "../texts"

/** Opens the list of people who can be invited. The room's info screen then invites them. */
export const AddPeopleRow = ({ roomId, roomName }: AddPeopleRowProps) => {
  const [styles] = useStyles([blocks])
  const choosePeople = () =>
    Navigation.navigate("MembersAdd", { path: "RoomInfo", props: { roomId } })
  return (
    <TouchableHighlight testID="add_button" onPress={choosePeople} style={styles.row}>
      <View testID="add_icon" style={styles.circle}>
        <Icon name="people-plus-filled" size={18} color="#fff" />
      </View>
      <Text testID="add_people_message" style={styles.text}>
        {texts.addPeople()}{" "}
        <Text testID="add_name_text" style={styles.name}>
          {roomName}
        </Text>
      </Text>
    </TouchableHighlight>
  )
}

/**
 * Without a name, the row shows just the general text.
 */
type AddPeopleRowProps = { roomId: string; roomName?: string | null }

/**
 * The circle's radius is half its side, so the three numbers have to change together: at a `SCALE`
 * of 1.5, they are 54, 54 and 27. The icon isn't scaled.
 */
const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 36 * SCALE,
    height: 36 * SCALE,
    borderRadius: 18 * SCALE,
    backgroundColor: "$primaryColor",
  },
  text: { flexShrink: 1, color: "$darkColor", fontSize: "$smallUpFontSize" },
  name: { fontWeight: "bold" },
} satisfies StyleBlocks
