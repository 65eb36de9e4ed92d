import { createElement, type ReactElement, useContext } from "react"
import type { ViewProps } from "react-native"
import { useLocaleContext } from "react-native-web"
import TextAncestorContext from "react-native-web/dist/exports/Text/TextAncestorContext.js"
import createDOMProps from "react-native-web/dist/modules/createDOMProps/index.js"
import { nextPlace, type Place } from "./place"

/**
 * Whether an element needs react-native-web's own component. Only the presence of a prop counts, not
 * its value: otherwise the element and everything inside would be replaced when the value changes.
 */
export const isComplex = (props: object): boolean => {
  for (const name in props) if (COMPLEX.has(name)) return true
  return false
}

const COMPLEX = new Set([
  "accessibilityRole",
  "ellipsizeMode",
  "href",
  "lang",
  "onLayout",
  "onMoveShouldSetResponder",
  "onMoveShouldSetResponderCapture",
  "onStartShouldSetResponder",
  "onStartShouldSetResponderCapture",
  "onPress",
  "onTextLayout",
  "role",
  "selectable",
])

/** What react-native-web provides to an element through its parents. */
export const useSurroundings = () => ({
  isInText: useContext(TextAncestorContext),
  direction: useLocaleContext().direction,
})

type Direction = ReturnType<typeof useSurroundings>["direction"]

/** Renders the same DOM element as react-native-web's component would. */
export const createPlainElement = (
  tag: "div" | "span",
  { style, pointerEvents, testID, ...props }: PlainProps,
  writingDirection: Direction,
  dir?: Direction,
): ReactElement =>
  createElement(tag, {
    ...(isTranslated(props) ? createDOMProps(tag, props) : props),
    ...findAppearance({ style, pointerEvents }, writingDirection),
    "data-testid": testID,
    dir,
  })

/** Whether an element has props that aren't attributes of the browser's elements. */
const isTranslated = (props: object): boolean => {
  for (const name in props) if (name !== "children" && name !== "ref") return true
  return false
}

type PlainProps = Pick<ViewProps, "pointerEvents" | "testID"> & { style: Styles }
type Styles = readonly (object | Styles | false | "" | null | undefined)[]
type DOMProps = Parameters<typeof createDOMProps>[1]
type Appearance = { className?: string; style?: object }

/**
 * Returns the classes and inline styles for a list of styles. Most elements share their styles with
 * many others, so the result is found by their identity, which takes much less time than creating it.
 */
const findAppearance = (styling: PlainProps, writingDirection: Direction): Appearance => {
  const create = () =>
    createDOMProps("div", styling as DOMProps, { writingDirection }) as Appearance
  const start = nextPlace(nextPlace(appearances, writingDirection), styling.pointerEvents ?? "")
  const place = passStyles(start, styling.style)
  if (!place) return create()
  place.value ??= create()
  return place.value
}

/** Returns nothing if one of the styles is new. */
const passStyles = (start: Place<Appearance>, styles: Styles): Place<Appearance> | undefined => {
  let place: Place<Appearance> | undefined = start
  for (const style of styles) {
    if (!style) continue
    if (Array.isArray(style)) place = passStyles(place, style)
    else if (known.has(style)) place = nextPlace(place, style)
    else {
      known.add(style)
      return undefined
    }
    if (!place) return undefined
  }
  return place
}

const appearances: Place<Appearance> = {}
/** Styles that have been used before. Others may have been created for a single render. */
const known = new WeakSet<object>()
