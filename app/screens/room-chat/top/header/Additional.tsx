/*
 * Draws an optional invite icon and the button that opens the room's menu. `Additional` keeps
 * `addMembers` for itself and forwards its other props to `RenderedMenuPopupGroup`, whose child
 * `drawMenuButton` receives `open` and runs it when the icon is pressed.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { RenderedMenuPopupGroup, type RoomMenuProps } from "@/screens/room-admin"
import { Icon, type StyleBlocks, sizeInBar, useStyles } from "@/ui"
import { texts } from "../texts"

/** The buttons at the right of the header: invite people, and the menu of the room. */
export const Additional = ({ addMembers, ...menu }: AdditionalProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.container}>
      {addMembers && (
        <Icon
          testID="room_icon"
          accessibilityLabel={texts.addMembers()}
          name="people-plus-filled"
          size={sizeInBar(20)}
          color="$toolbarColor"
          onPress={addMembers}
        />
      )}
      <RenderedMenuPopupGroup {...menu}>{drawMenuButton}</RenderedMenuPopupGroup>
    </View>
  )
}

type AdditionalProps = Omit<RoomMenuProps, "children" | "isShowRoomInfo"> & {
  /** Absent if the viewer may not invite people. */
  addMembers?: () => void
}

/**
 * Stands outside the component because it needs only `open`, so the menu group gets the same
 * function on each render.
 */
const drawMenuButton: RoomMenuProps["children"] = ({ open }): ReactNode => (
  <Icon
    testID="menu_popup_button"
    accessibilityLabel={controls.more()}
    name="more-bold"
    size={sizeInBar(20)}
    color="$toolbarColor"
    onPress={open}
  />
)

const blocks = {
  container: { flexDirection: "row", alignItems: "center", gap: 24 / SCALE },
} satisfies StyleBlocks
