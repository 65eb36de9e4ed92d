/*
 * Draws a user as a tile with the picture above a name of one line. A press reports the user's id,
 * and the tile keeps no state.
 */
import { memo } from "react"
import { SCALE } from "@/foundation"
import { Avatar } from "../../components/Avatar"
import { Text } from "../../components/Text"
import { TouchableOpacity } from "../../components/Touchable"
import { type StyleBlocks, useStyles } from "../../theme"

/** A user in a horizontal list. */
export const UserTile = memo(({ id, visibleAs, avatar, onPressItem }: UserTileProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      activeOpacity={1}
      onPress={() => onPressItem?.({ id })}
      style={styles.container}
    >
      <Avatar rounded size={40} source={{ uri: avatar ?? "" }} title={visibleAs ?? ""} />
      <Text numberOfLines={1} style={styles.name}>
        {visibleAs}
      </Text>
    </TouchableOpacity>
  )
})

export type UserTileProps = {
  id: string
  visibleAs?: string | null
  avatar?: string | null
  onPressItem?: (event: { id: string }) => void
}

/**
 * The avatar's 40 grow with SCALE, but the 24 around them don't: 64 at a SCALE of 1, and 104 at 2.
 */
const SIDE = 24 + 40 * SCALE

/**
 * The width is fixed, so a long name is cut off, while the height may grow with the text.
 */
const blocks = {
  container: {
    alignItems: "center",
    justifyContent: "center",
    width: SIDE,
    minHeight: SIDE,
    paddingHorizontal: 3,
    gap: 2,
  },
  name: { maxWidth: "100%", color: "$darkColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
