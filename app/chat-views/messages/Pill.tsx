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

/** A small button below a message. Its target is higher than what is seen of it. */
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
      style={[styles.target, givesWay && styles.yielding, rest.disabled && styles.disabled]}
    >
      <View
        style={[
          styles.pill,
          !isBare && styles.outline,
          isMarked && styles.marked,
          givesWay && styles.centered,
        ]}
      >
        {icon && <Icon name={icon} size={24} color="$neutralColor" containerStyle={blocks.icon} />}
        {title !== undefined && <Text style={[styles.title, styles.plain]}>{title}</Text>}
        {children}
      </View>
    </TouchableOpacity>
  )
}

type PillProps = Omit<TouchableOpacityProps, "style"> & {
  icon?: IconProps["name"]
  /** Left out where there is no room for all of it. */
  title?: string | number
  /** The viewer has had a part in it. */
  isMarked?: boolean
  /** Without an outline. */
  isBare?: boolean
  /** Its title is left out before those of the others. */
  givesWay?: boolean
  children?: ReactNode
}

const HEIGHT = 30

export const pillText = {
  color: "$darkColor",
  fontSize: "$smallFontSize",
  lineHeight: HEIGHT,
} as const

const blocks = {
  target: { flexShrink: 1, minWidth: HEIGHT * SCALE, paddingVertical: 5, marginVertical: -5 },
  // So much more that the others lose nothing at all: a title needs its whole width.
  yielding: { flexShrink: 1e6 },
  disabled: { opacity: 0.6 },
  // What doesn't fit goes into a second line, which is not seen.
  pill: {
    flexDirection: "row",
    flexWrap: "wrap",
    columnGap: 4,
    height: HEIGHT * SCALE,
    overflow: "hidden",
  },
  outline: {
    justifyContent: "center",
    minWidth: Math.min(50 * SCALE, 80),
    paddingHorizontal: 8,
    borderWidth: 0.5,
    borderColor: "$neutralLighterColor",
    borderRadius: (HEIGHT / 2) * SCALE,
  },
  // Without its title it still takes the room that was left: its icon stands in the middle of it.
  centered: { justifyContent: "center" },
  marked: { backgroundColor: "$neutralLightestColor" },
  icon: { height: HEIGHT * SCALE, justifyContent: "center" },
  title: pillText,
  plain: { color: "$neutralColor" },
} satisfies StyleBlocks
