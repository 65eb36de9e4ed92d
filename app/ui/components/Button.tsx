/*
 * Renders a pressable button with an optional icon, title and spinner. The colours that depend on
 * the props come from `lookOf`, a style factory that resolves theme colours, while the fixed
 * layout comes from `blocks`. Both sets go through `useStyles` and are layered in the style
 * arrays, where later entries win: the base, then the look with the caller's styles, then the
 * disabled styles.
 */
import type { ReactNode } from "react"
import { ActivityIndicator, StyleSheet, View } from "react-native"
import { isColorDark } from "@/foundation"
import {
  type StyleBlocks,
  type StyleFactory,
  type StyleOverride,
  useKitTheme,
  useStyles,
} from "../theme"
import { Text } from "./Text"
import { TouchableHighlight, type TouchableHighlightProps } from "./Touchable"

/**
 * `rest` is spread after the defaults for solid buttons, so a caller can replace the underlay
 * colour, but before the busy, disabled and press props, so it can't undo those.
 */
export const Button = ({
  title,
  icon,
  color,
  type = "solid",
  rounded = false,
  loading = false,
  disabled = false,
  onPress,
  containerStyle,
  buttonStyle,
  titleStyle,
  disabledStyle,
  disabledTitleStyle,
  ...rest
}: ButtonProps) => {
  const { Button: theme } = useKitTheme()
  // The factory is a new function on each render, so the second argument names the values its
  // result depends on. A new input of `lookOf` has to be added there too.
  const [look] = useStyles(
    [
      lookOf({ color, type, radius: rounded ? 30 : theme.buttonStyle.borderRadius }),
      { buttonStyle, titleStyle },
    ],
    [color, type, rounded, theme],
  )
  const [styles] = useStyles([blocks, { containerStyle, disabledStyle, disabledTitleStyle }])
  // Only a literal true disables the button; null, which the default value doesn't replace, counts
  // as enabled.
  const isDisabled = disabled === true
  // While loading, the button loses its handler but isn't disabled, so it keeps its normal
  // colours. The spinner lies over the hidden title and takes the title's colour.
  return (
    <View style={styles.containerStyle}>
      <TouchableHighlight
        {...(type === "solid" && solid)}
        {...rest}
        aria-busy={loading}
        disabled={isDisabled}
        onPress={loading ? undefined : onPress}
        style={[
          styles.button,
          look.buttonStyle,
          isDisabled && [type === "solid" && styles.disabledGround, styles.disabledStyle],
        ]}
      >
        <View style={[styles.content, loading && styles.waiting]}>
          {icon}
          {title !== undefined && (
            <Text
              style={[
                styles.title,
                look.titleStyle,
                isDisabled && [styles.disabledTitle, styles.disabledTitleStyle],
              ]}
            >
              {title}
            </Text>
          )}
        </View>
        {loading && (
          <ActivityIndicator color={String(look.titleStyle.color)} style={styles.spinner} />
        )}
      </TouchableHighlight>
    </View>
  )
}

export type ButtonProps = Omit<TouchableHighlightProps, "children" | "style"> & {
  title?: ReactNode
  /** Shown before the title. */
  icon?: ReactNode
  /** "primary", "secondary" or "comment". Any other value looks like "secondary". */
  color?: string
  type?: "solid" | "clear" | "outline"
  rounded?: boolean
  /** Shows a spinner and ignores presses. */
  loading?: boolean
  containerStyle?: StyleOverride
  buttonStyle?: StyleOverride
  titleStyle?: StyleOverride
  disabledStyle?: StyleOverride
  disabledTitleStyle?: StyleOverride
}

/** `dataSet` sets the attribute that theme/page.css uses. React Native's types don't include it. */
const solid = { underlayColor: "rgba(0, 0, 0, .12)", dataSet: { coloured: true } }

/**
 * Theme tokens, not colours: they need `themeValue` before anything can be calculated from them.
 */
const COLORS = {
  primary: "$primaryColor",
  secondary: "$neutralColor",
  comment: "$neutralLightestColor",
} as const

type Look = { color?: string; type: ButtonProps["type"]; radius: number }

/**
 * Takes the props first and the theme's resolver second. For example, a solid "comment" button
 * gets the light ground and, since that isn't dark, "$secondaryColor" for its title.
 */
const lookOf =
  ({ color = "", type, radius }: Look): StyleFactory<"buttonStyle" | "titleStyle"> =>
  ({ themeValue }) => {
    // A plain lookup would also find inherited names such as "constructor" and return a function
    // as the colour.
    const chosen = Object.hasOwn(COLORS, color)
      ? COLORS[color as keyof typeof COLORS]
      : COLORS.secondary
    if (type === "solid") {
      return {
        buttonStyle: { backgroundColor: chosen, borderRadius: radius },
        titleStyle: { color: isColorDark(themeValue(chosen)) ? "#fff" : "$secondaryColor" },
      }
    }
    // Without a ground, the chosen colour moves to the title. The radius matters only for the
    // outline, as "clear" draws no edge.
    return {
      buttonStyle:
        type === "outline" ? { borderWidth: 1, borderColor: chosen, borderRadius: radius } : {},
      titleStyle: { color: chosen },
    }
  }

const blocks = {
  button: { alignItems: "center", justifyContent: "center", padding: 10 },
  content: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    maxWidth: "100%",
  },
  // The hidden title keeps its space, so that the button doesn't change its size.
  waiting: { opacity: 0 },
  spinner: StyleSheet.absoluteFill,
  title: {
    flexShrink: 1,
    minWidth: 0,
    fontSize: "$middleFontSize",
    lineHeight: 20,
    textAlign: "center",
  },
  disabledGround: { backgroundColor: "$neutralColor3" },
  disabledTitle: { color: "$neutralColor" },
} satisfies StyleBlocks
