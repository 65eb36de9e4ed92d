/*
 * Draws a circle with an icon or a spinner in it. With an `action` the circle is a button with its
 * own label; without one it is a plain view that handles no presses itself.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Loader, TouchableOpacity } from "../components"
import { Icon, type IconProps } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"

/** The round icon at the end of a row. Without an own action, it only decorates the row. */
export const CircleButton = ({
  icon,
  iconSize = 18,
  action,
  loading = false,
  disabled,
  testID,
  iconTestID,
}: CircleButtonProps) => {
  const [styles] = useStyles([blocks])
  // Built before the choice below, so the spinner can appear in both variants. `iconTestID` can't
  // be found while loading, because the icon is gone.
  const picture = loading ? (
    <Loader size="small" />
  ) : (
    <Icon name={icon} size={iconSize} color="$primaryColor" testID={iconTestID} />
  )
  return action ? (
    <TouchableOpacity
      accessibilityLabel={action.label}
      disabled={disabled}
      onPress={action.onPress}
      testID={testID}
      style={styles.circle}
    >
      {picture}
    </TouchableOpacity>
  ) : (
    <View testID={testID} style={styles.circle}>
      {picture}
    </View>
  )
}

export type CircleButtonProps = {
  icon: IconProps["name"]
  iconSize?: number
  action?: { label: string; onPress: () => void }
  /** Shows a spinner instead of the icon. */
  loading?: boolean
  /**
   * Has an effect only together with `action`. `loading` changes just the picture and leaves
   * presses alone.
   */
  disabled?: boolean
  testID?: string
  iconTestID?: string
}

/**
 * The radius is half of the side, 20 of 40, and both grow with SCALE, so the shape stays a circle.
 */
const blocks = {
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 40 * SCALE,
    height: 40 * SCALE,
    borderWidth: 1,
    borderRadius: 20 * SCALE,
    borderColor: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
} satisfies StyleBlocks
