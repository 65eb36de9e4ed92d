import { createElement, type ReactElement, useContext } from "react"
import { useLocaleContext } from "react-native-web"
import TextAncestorContext from "react-native-web/dist/exports/Text/TextAncestorContext.js"
import createDOMProps from "react-native-web/dist/modules/createDOMProps/index.js"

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
  props: object,
  writingDirection: Direction,
  dir?: Direction,
): ReactElement =>
  createElement(tag, { ...createDOMProps(tag, { ...props }, { writingDirection }), dir })
