/*
 * Draws a progress ring around an icon, with measures and colours looked up by size. With
 * `onCancel` it is a button with a cross; without it, presses are disabled and a clock is shown.
 */
import { View } from "react-native"
import { common } from "@/foundation"
import { Icon, ProgressCircle, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"

/** The progress of an upload or download. Pressing it cancels the transfer, if that is possible. */
export const TransferRing = ({ progress, size, onCancel }: TransferRingProps) => {
  const [styles] = useStyles([blocks])
  // The icon and its colour are taken out, and the rest goes to the ring as it is. For `small`,
  // that is a radius of 20, a border of 2 and the two other colours.
  const { icon, color, ...ring } = SIZES[size]
  return (
    <View style={styles.box}>
      <TouchableOpacity
        disabled={!onCancel}
        onPress={onCancel}
        accessibilityLabel={common.cancel()}
        style={styles.target}
      >
        <ProgressCircle {...ring} color={color} percent={progress}>
          <Icon name={onCancel ? "cross-bold" : "clock-bold"} size={icon} color={color} noScale />
        </ProgressCircle>
      </TouchableOpacity>
    </View>
  )
}

export type TransferRingProps = {
  /** In percent. */
  progress: number
  size: keyof typeof SIZES
  onCancel?: () => void
}

const onPicture = {
  color: "#fff",
  bgColor: "rgba(0, 0, 0, 0.6)",
  shadowColor: "rgba(255, 255, 255, 0.3)",
}

/**
 * The keys are also the allowed values of the `size` prop.
 */
const SIZES = {
  file: {
    radius: 14,
    borderWidth: 1.5,
    icon: 14,
    color: "#000",
    bgColor: "transparent",
    shadowColor: "#fff",
  },
  small: { radius: 20, borderWidth: 2, icon: 16, ...onPicture },
  large: { radius: 32, borderWidth: 4, icon: 24, ...onPicture },
}

/**
 * The `file` ring is only about 28 wide, so the minimum of 40 keeps it easy to press.
 */
const blocks = {
  box: { flex: 1, alignItems: "center", justifyContent: "center" },
  target: { minWidth: 40, minHeight: 40, alignItems: "center", justifyContent: "center" },
} satisfies StyleBlocks
