import { isValidElement, memo } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Svg, type SvgProps } from "@/platform/drawing"
import { TouchableOpacity, type TouchableOpacityProps } from "../components/Touchable"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { type GlyphNames, glyphs, type IconsNames, icons } from "./icons"

/** Buttons with a trash can delete something, so they ignore accidental taps. */
export const isTrashCan = (name?: string): boolean => name?.startsWith("trash") ?? false

/** An icon by its name. With a press handler, its touch area is larger than the icon. */
export const Icon = memo(
  ({
    name,
    size,
    noScale = false,
    color = "#000",
    onPress,
    onLongPress,
    onPressIn,
    onPressOut,
    disabled = false,
    tabIndex,
    accessibilityLabel,
    containerStyle,
    ...rest
  }: IconProps) => {
    const [styles, themeValue] = useStyles([blocks, { containerStyle }])
    const isGlyph = !Object.hasOwn(icons, name)
    const shapes = isGlyph ? glyphs[name as GlyphNames] : icons[name as IconsNames]
    if (!isValidElement(shapes)) return null

    const isButton = Boolean(onPress || onLongPress || onPressIn || onPressOut)
    const side = (size || (isGlyph ? 24 : 18)) * (noScale || isGlyph ? 1 : SCALE)
    const picture = (
      <Svg
        width={side}
        height={side}
        viewBox="0 0 256 256"
        {...rest}
        // Screen readers would read the name of a button twice.
        accessibilityLabel={isButton ? undefined : accessibilityLabel}
        fill={String(themeValue(color))}
      >
        {shapes}
      </Svg>
    )
    if (!isButton) {
      return <View style={styles.containerStyle}>{picture}</View>
    }
    return (
      <TouchableOpacity
        isGuarded={isTrashCan(name)}
        accessibilityLabel={accessibilityLabel}
        disabled={disabled}
        tabIndex={tabIndex}
        onPress={onPress}
        onLongPress={onLongPress}
        onPressIn={onPressIn}
        onPressOut={onPressOut}
        style={[styles.releaseContainer, marginFor(side), styles.containerStyle]}
      >
        {picture}
      </TouchableOpacity>
    )
  },
)

export type IconProps = Omit<SvgProps, "width" | "height" | "viewBox" | "children"> &
  Pick<
    TouchableOpacityProps,
    "onPress" | "onLongPress" | "onPressIn" | "onPressOut" | "tabIndex"
  > & {
    name: IconsNames | GlyphNames
    /** Width and height, before scaling with the user's text size. */
    size?: number
    noScale?: boolean
    /** A colour or a theme variable. */
    color?: string
    disabled?: boolean
    containerStyle?: StyleOverride
  }

const AREA = 40

/** Negative margins let the touch area overlap the neighbours. Large icons don't need them. */
const marginFor = (side: number) => ({ margin: Math.min(0, Math.max(-9, (side - AREA) / 2)) })

const blocks = {
  releaseContainer: {
    minWidth: AREA,
    minHeight: AREA,
    alignItems: "center",
    justifyContent: "center",
  },
} satisfies StyleBlocks
