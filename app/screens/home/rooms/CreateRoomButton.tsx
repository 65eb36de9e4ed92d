/*
 * Draws a tappable row with a round gradient icon and a caption, which leads to the RoomAdd
 * screen. The press handler is passed through guestHandler, so that hook stands between a guest's
 * tap and the navigation. RoomsContainer puts this row above the list while hasOwnRoom is false.
 */
import { useGuestHandler } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { Icon, LinearGradient, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { texts } from "./texts"

/** Shown to users who have no room of their own yet. */
export const CreateRoomButton = () => {
  const [styles, themeValue] = useStyles([blocks])
  const { guestHandler } = useGuestHandler()
  const create = guestHandler(() => {
    // The keyboard may still be open from the search field above, so it's closed before the screen
    // changes.
    dismissKeyboard()
    Navigation.navigate("RoomAdd")
  })
  return (
    <TouchableHighlight testID="create_room_button" onPress={create} style={styles.tile}>
      <LinearGradient
        colors={["rgb(253, 61, 128)", String(themeValue("$primaryColor"))]}
        style={styles.disc}
      >
        <Icon name="create" size={24} color="#fff" />
      </LinearGradient>
      <Text style={styles.text}>{texts.addRoomButton()}</Text>
    </TouchableHighlight>
  )
}

/**
 * Serves as width and height, and its half as the radius, which makes the disc a circle: at a
 * SCALE of 1, 42 wide with a radius of 21. It must stand above the styles, which read it while the
 * module loads.
 */
const DIAMETER = 42 * SCALE

const blocks = {
  tile: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 66 * SCALE,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  disc: {
    alignItems: "center",
    justifyContent: "center",
    width: DIAMETER,
    height: DIAMETER,
    borderRadius: DIAMETER / 2,
  },
  text: { flex: 1, color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
