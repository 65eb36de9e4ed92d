/*
 * Draws a count, a short text or a bare dot inside an outer view that takes the caller's view
 * props. The value is capped first, and the capped value then decides both the shape and whether
 * there is any text. The ground colour comes from the kit theme, and the caller's badge style is
 * applied after it.
 */
import { View, type ViewProps } from "react-native"
import { SCALE } from "@/foundation"
import {
  filled,
  type KitTheme,
  type StyleBlocks,
  type StyleOverride,
  useKitTheme,
  useStyles,
} from "../theme"
import { Text } from "./Text"

/** A count or a short text in a pill. Without a value, a dot. */
export const Badge = ({
  value,
  status,
  color = status,
  badgeStyle,
  textStyle,
  ...rest
}: BadgeProps) => {
  const { colors } = useKitTheme()
  // Texts turn into NaN, which isn't above 99, so they pass unchanged, while 100 becomes "99+".
  // The number 0 is falsy and gives a dot, but the string "0" gives a pill.
  const shown = Number(value) > 99 ? "99+" : value
  const [styles] = useStyles([blocks, { badgeStyle, textStyle }])
  return (
    <View {...rest}>
      <View
        {...(Number(value) ? undefined : filled)}
        style={[
          styles.shape,
          shown ? styles.pill : styles.dot,
          { backgroundColor: colors[color ?? "primary"] },
          styles.badgeStyle,
        ]}
      >
        {Boolean(shown) && <Text style={styles.textStyle}>{shown}</Text>}
      </View>
    </View>
  )
}

export type BadgeProps = ViewProps & {
  /** A space makes an empty pill. */
  value?: number | string
  color?: keyof KitTheme["colors"]
  /** Used when `color` is not set. */
  status?: keyof KitTheme["colors"]
  badgeStyle?: StyleOverride
  textStyle?: StyleOverride
}

const blocks = {
  shape: { alignItems: "center", justifyContent: "center", alignSelf: "center" },
  pill: {
    height: 22 * SCALE,
    minWidth: 22 * SCALE,
    paddingHorizontal: 5,
    borderRadius: 11 * SCALE,
  },
  dot: { height: 8, minWidth: 8, borderRadius: 4 },
  textStyle: { color: "#fff", fontSize: "$tinyFontSize", fontVariant: ["tabular-nums"] },
} satisfies StyleBlocks
