import type { ReactNode } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import {
  Icon,
  type IconProps,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  type TouchableOpacityProps,
  useStyles,
} from "@/ui"

/** A small button below a message. Its touch area is higher than its outline. */
export const Pill = ({
  icon,
  title,
  isMarked = false,
  isBare = false,
  givesWay = false,
  children,
  ...rest
}: PillProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      {...rest}
      style={[
        styles.target,
        typeof title === "string" && (givesWay ? styles.yielding : styles.titled),
        rest.disabled && styles.disabled,
      ]}
    >
      <View style={[styles.pill, !isBare && styles.outline, isMarked && styles.marked]}>
        {icon && <Icon name={icon} size={24} color="$neutralColor" containerStyle={blocks.icon} />}
        {title !== undefined && (
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        )}
        {children}
      </View>
    </TouchableOpacity>
  )
}

type PillProps = Omit<TouchableOpacityProps, "style"> & {
  icon?: IconProps["name"]
  /**
   * A text is cut off if there isn't enough space. A number isn't, because it would look like a
   * smaller one.
   */
  title?: string | number
  /** Highlights the button, for example because the viewer has reacted. */
  isMarked?: boolean
  /** Hides the outline. */
  isBare?: boolean
  /** Cuts off the title of this button before those of the others. */
  givesWay?: boolean
  children?: ReactNode
}

const HEIGHT = 30
/** The icon and the gap. With more space, a piece of the first letter would be visible. */
const WITHOUT_TITLE = 24 * SCALE + 4

export const pillText = {
  color: "$darkColor",
  fontSize: "$smallFontSize",
  lineHeight: HEIGHT,
} as const

const blocks = {
  target: { flexShrink: 1, minWidth: HEIGHT * SCALE, paddingVertical: 5, marginVertical: -5 },
  // Each shrinks so much more than the next that the latter keeps its full width: first the button
  // that gives way, then those with a title, and last those with numbers.
  yielding: { flexShrink: 1e6, minWidth: WITHOUT_TITLE },
  titled: { flexShrink: 1e3, minWidth: WITHOUT_TITLE },
  disabled: { opacity: 0.6 },
  pill: { flexDirection: "row", columnGap: 4, height: HEIGHT * SCALE, overflow: "hidden" },
  outline: {
    justifyContent: "center",
    minWidth: Math.min(50 * SCALE, 80),
    paddingHorizontal: 8,
    borderWidth: 0.5,
    borderColor: "$neutralLighterColor",
    borderRadius: (HEIGHT / 2) * SCALE,
  },
  marked: { backgroundColor: "$neutralLightestColor" },
  icon: { height: HEIGHT * SCALE, justifyContent: "center" },
  title: { ...pillText, flexShrink: 1, color: "$neutralColor" },
} satisfies StyleBlocks
