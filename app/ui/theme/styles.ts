import { type ImageStyle, type StyleProp, StyleSheet, type TextStyle } from "react-native"
import { buildStyleVariables, type getThemeValue, resolveStyleVariables, SCALE } from "@/foundation"
import type { Place } from "@/platform/elements/place"
import type { ThemeVariables } from "./variables"

/**
 * The style of one part of a component. Values can be theme variables such as "$primaryColor", or
 * values of the browser such as "env(safe-area-inset-top)" and "var(--bottom-inset)".
 */
export type Style = {
  [Property in keyof StyleValues]?:
    | StyleValues[Property]
    | keyof ThemeVariables
    | `${"env" | "var"}(${string})`
}
export type StyleBlocks<Name extends string = string> = Record<Name, Style>

/** A style that the caller adds to a block. */
export type StyleOverride = StyleProp<Style>

/** A style that can be passed to views, texts and images. */
export type CreatedStyle = TextStyle & ImageStyle

/** What `useStyles` returns. */
export type StylesResult<Name extends string = string> = readonly [
  styles: Record<Name, CreatedStyle>,
  themeValue: typeof getThemeValue,
]

/**
 * Returns the same object for the same `style`, so that components don't render again needlessly.
 * Components use it through `useStyles`. Only the smallest ones, of which a list has hundreds, call it
 * themselves, for styles without theme variables.
 */
export const createStyle = (style: Style): CreatedStyle => {
  const existing = created.get(style)
  if (existing) return existing
  const result = StyleSheet.create({
    style: scaleText(resolveStyleVariables(style) as CreatedStyle),
  }).style
  created.set(style, result)
  return result
}

export const setThemeVariables = (variables: ThemeVariables): void => {
  buildStyleVariables(variables)
  created = new WeakMap()
  styleResults = {}
}

type StyleValues = Omit<CreatedStyle, keyof BrowserStyle> & BrowserStyle

/** Properties that only browsers support. */
type BrowserStyle = {
  animationDelay?: string
  animationDuration?: string
  animationFillMode?: string
  /** The keys are "from", "to" or percentages. */
  animationKeyframes?: readonly Record<string, object>[]
  animationTimingFunction?: string
  display?: "none" | "flex" | "contents" | "grid" | "inline"
  backgroundClip?: "padding-box"
  backgroundImage?: string
  appearance?: "none"
  caretColor?: string
  /** A string isn't scaled with the user's text size. */
  fontSize?: number | `min(${string})`
  gridTemplateRows?: string
  hyphens?: "auto"
  overflow?: "visible" | "hidden" | "clip" | "scroll" | "auto"
  scrollSnapAlign?: "center"
  scrollSnapType?: "y mandatory"
  scrollbarWidth?: "none"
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
  zIndex?: number | "auto"
  wordBreak?: string
}

let created = new WeakMap<object, CreatedStyle>()
/** The results of `useStyles` in the current theme. */
export let styleResults: Place<StylesResult> = {}

const TEXT_SIZES = ["fontSize", "lineHeight", "letterSpacing"] as const

/**
 * Scales texts with the user's text size. The result contains strings, such as "26px" instead of
 * 13, so that a style that is processed again as an override isn't scaled twice.
 */
const scaleText = (style: CreatedStyle): CreatedStyle => {
  const scaled: Record<string, unknown> = { ...style }
  for (const size of TEXT_SIZES) {
    if (typeof style[size] === "number") scaled[size] = `${style[size] * SCALE}px`
  }
  return scaled
}
