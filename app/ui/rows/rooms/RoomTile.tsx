/*
 * Shows a room as a picture alone, with small marks on its corners: the type at the top left and
 * the state at the bottom right. The name is not drawn as a label, but it goes to the avatar and
 * into the test properties. A press reports the room's id.
 */
import { memo, type ReactNode } from "react"
import { View } from "react-native"
import { controls, SCALE, testProps } from "@/foundation"
import { TouchableOpacity } from "../../components/Touchable"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { RoomAvatar } from "./RoomAvatar"
import { UnreadMark } from "./UnreadMark"

/** A room in a horizontal list. */
export const RoomTile = memo(
  ({
    id,
    visibleAs,
    image,
    muted = false,
    unreadCounter = 0,
    icon,
    onPressItem,
  }: RoomTileProps) => {
    const [styles] = useStyles([blocks])
    // The bottom corner has room for one mark, and unread messages come first. A muted room with 3
    // unread messages shows only the unread mark, which is told about the muting; with 0 it shows
    // the crossed-out speaker.
    return (
      <TouchableOpacity
        {...testProps(visibleAs ?? "")}
        activeOpacity={1}
        onPress={() => onPressItem?.({ id })}
        style={styles.tile}
      >
        <RoomAvatar name={visibleAs} image={image} size={60} containerStyle={blocks.picture} />
        {icon && <View style={[styles.corner, styles.type]}>{icon}</View>}
        {unreadCounter > 0 ? (
          <UnreadMark isMuted={muted} style={styles.state} />
        ) : (
          muted && (
            <View style={[styles.corner, styles.state, styles.muted]}>
              <Icon
                name="volume-off-bold"
                size={12}
                color="#fff"
                testID="muted_icon"
                accessibilityLabel={controls.muted()}
              />
            </View>
          )
        )}
      </TouchableOpacity>
    )
  },
)

export type RoomTileProps = {
  id: string
  /** The name of the room. */
  visibleAs?: string | null
  image?: string | null
  muted?: boolean
  unreadCounter?: number
  /** Shows the type of the room. */
  icon?: ReactNode
  onPressItem?: (event: { id: string }) => void
}

/**
 * Half of it is the corner radius, which makes the marks round: 22 and 11 with `SCALE` 1, 33 and
 * 16.5 with 1.5.
 */
const DIAMETER = 22 * SCALE

/**
 * `state` sets its own absolute position because `UnreadMark` gets it without `corner`. The
 * negative offsets let the marks stick out of the tile by 6.
 */
const blocks = {
  tile: { borderRadius: 6 },
  picture: { backgroundColor: "#fff" },
  corner: {
    position: "absolute",
    alignItems: "center",
    justifyContent: "center",
    width: DIAMETER,
    height: DIAMETER,
    borderRadius: DIAMETER / 2,
  },
  type: { top: -6, left: -6, backgroundColor: "#000" },
  state: { position: "absolute", right: -6, bottom: -6 },
  muted: { backgroundColor: "$neutralLighterColor" },
} satisfies StyleBlocks
