import type { ReactNode } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, TouchableOpacity, type TouchableOpacityProps, useStyles } from "@/ui"

/** A small button below a message. Its target is higher than what is seen of it. */
export const Pill = ({ isMarked = false, isBare = false, children, ...rest }: PillProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity {...rest} style={[styles.target, rest.disabled && styles.disabled]}>
      <View style={[styles.pill, !isBare && styles.outline, isMarked && styles.marked]}>
        {children}
      </View>
    </TouchableOpacity>
  )
}

type PillProps = Omit<TouchableOpacityProps, "style"> & {
  /** The viewer has had a part in it. */
  isMarked?: boolean
  /** Without an outline. */
  isBare?: boolean
  children: ReactNode
}

const blocks = {
  target: { paddingVertical: 5, marginVertical: -5 },
  disabled: { opacity: 0.6 },
  pill: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
    height: 30 * SCALE,
    minWidth: 40 * SCALE,
  },
  outline: {
    minWidth: 50 * SCALE,
    paddingHorizontal: 8,
    borderWidth: 0.5,
    borderColor: "$neutralLighterColor",
    borderRadius: 15 * SCALE,
  },
  marked: { backgroundColor: "$neutralLightestColor" },
} satisfies StyleBlocks
