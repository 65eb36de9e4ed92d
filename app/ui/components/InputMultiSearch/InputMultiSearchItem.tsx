/*
 * Draws one chip, an avatar and a name that share a single touch area. It has no state: a press
 * goes straight to `onPress`, which `InputMultiSearch` fills with a callback that reports the
 * item's id.
 */
import { SCALE } from "@/foundation"
import { inSeries, keepingFocus } from "@/platform/inputs"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Avatar } from "../Avatar"
import { Text } from "../Text"
import { TouchableOpacity } from "../Touchable"

/** The chip of a selected user or room. */
export const InputMultiSearchItem = ({
  avatar,
  visibleAs,
  avatarSize = 26,
  onPress,
  containerStyle,
  avatarContainerStyle,
  nameStyle,
}: InputMultiSearchItemProps) => {
  // `avatarContainerStyle` isn't merged here, because `Avatar` takes it directly.
  const [styles] = useStyles([blocks, { containerStyle, nameStyle }])
  return (
    <TouchableOpacity
      {...keepingFocus}
      {...inSeries}
      onPress={onPress}
      style={styles.containerStyle}
    >
      <Avatar
        source={{ uri: avatar }}
        title={visibleAs}
        size={avatarSize}
        rounded
        inverseColor
        containerStyle={avatarContainerStyle}
      />
      <Text numberOfLines={1} style={styles.nameStyle}>
        {visibleAs}
      </Text>
    </TouchableOpacity>
  )
}

export type InputMultiSearchItemProps = {
  /** The address of the picture. */
  avatar?: string
  /** The displayed name. */
  visibleAs?: string
  /**
   * In `InputMultiSearch`, an item's own value wins over the one for the chosen size, because the
   * item is spread after it.
   */
  avatarSize?: number
  onPress?: () => void
  containerStyle?: StyleOverride
  avatarContainerStyle?: StyleOverride
  nameStyle?: StyleOverride
}

/**
 * A long name is cut to one line instead of widening the chip: `maxWidth` limits the chip, and
 * `flexShrink` lets the name give way.
 */
const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    maxWidth: "100%",
    borderRadius: 16 * SCALE,
    backgroundColor: "#fff",
  },
  nameStyle: {
    flexShrink: 1,
    paddingHorizontal: 8,
    color: "$neutralColor",
    fontSize: "$smallFontSize",
  },
} satisfies StyleBlocks
