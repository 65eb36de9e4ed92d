import { type ImageStyle, type StyleProp, StyleSheet, type TextStyle } from "react-native"
import { buildStyleVariables, resolveStyleVariables, SCALE } from "@/foundation"
import type { ThemeVariables } from "./variables"

/**
 * How one part of a component looks. "$primaryColor" and its like stand for the theme's values,
 * "env(safe-area-inset-top)" for what the browser knows of the device.
 */
export type Style = {
  [Property in keyof StyleValues]?: StyleValues[Property] | keyof ThemeVariables | `env(${string})`
}
export type StyleBlocks<Name extends string = string> = Record<Name, Style>

/** What a caller lays over a block. */
export type StyleOverride = StyleProp<Style>

/** A style ready to be drawn with. It fits views, texts and pictures. */
export type CreatedStyle = TextStyle & ImageStyle

/** Equal for the same `style`, so that nobody is drawn again for a style that only looks new. */
export const createStyle = (style: Style): CreatedStyle => {
  const known = created.get(style)
  if (known) return known
  const result = StyleSheet.create({
    style: scaleText(resolveStyleVariables(style) as CreatedStyle),
  }).style
  created.set(style, result)
  return result
}

export const setThemeVariables = (variables: ThemeVariables): void => {
  buildStyleVariables(variables)
  created = new WeakMap()
}

type StyleValues = Omit<CreatedStyle, keyof BrowserStyle> & BrowserStyle

/** What only a browser knows. */
type BrowserStyle = {
  animationDelay?: string
  animationDuration?: string
  animationFillMode?: string
  /** By "from", "to" or a percentage. */
  animationKeyframes?: readonly Record<string, object>[]
  animationTimingFunction?: string
  display?: "none" | "flex" | "contents" | "grid" | "inline"
  backgroundImage?: string
  appearance?: "none"
  caretColor?: string
  /** A text is used as it stands, whatever size the user has set. */
  fontSize?: number | `min(${string})`
  gridTemplateRows?: string
  hyphens?: "auto"
  overflow?: "visible" | "hidden" | "scroll" | "auto"
  overscrollBehavior?: "auto" | "contain" | "none"
  textOverflow?: "clip" | "ellipsis"
  touchAction?: string
  transitionDuration?: string
  transitionProperty?: string
  transitionTimingFunction?: string
  unicodeBidi?: "normal" | "plaintext"
  visibility?: "visible" | "hidden"
  whiteSpace?: string
  whiteSpaceCollapse?: "preserve-breaks"
  willChange?: string
  wordBreak?: string
}

let created = new WeakMap<object, CreatedStyle>()

const TEXT_SIZES = ["fontSize", "lineHeight", "letterSpacing"] as const

/**
 * Texts follow the size that the user has set. The result holds "26px" in place of 13, so that a
 * style that goes through here again, as another's override, isn't scaled twice.
 */
const scaleText = (style: CreatedStyle): CreatedStyle => {
  const scaled: Record<string, unknown> = { ...style }
  for (const size of TEXT_SIZES) {
    if (typeof style[size] === "number") scaled[size] = `${style[size] * SCALE}px`
  }
  return scaled
}
