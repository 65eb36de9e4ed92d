/*
 * Draws a view as a bare `div`, or with react-native-web's own component if a prop needs that. It
 * reads the text context but doesn't change it, so a text in a plain view inside another text
 * still counts as nested.
 */
import type { ViewProps } from "react-native"
import { View as FullView, StyleSheet } from "react-native-web"
import { createPlainElement, isComplex, useSurroundings } from "./plainElement"

export const View = (props: ViewProps) => {
  const { isInText, direction } = useSurroundings()
  if (isComplex(props)) return <FullView {...props} />
  // The order matters: `inline` replaces the `display` of the base style, and the caller's style
  // can replace both.
  const style = [styles.view$raw, isInText && styles.inline, props.style]
  return createPlainElement("div", { ...props, style }, direction)
}

/** The same as in react-native-web, so that both kinds of views look the same. */
const styles = StyleSheet.create({
  view$raw: {
    alignContent: "flex-start",
    alignItems: "stretch",
    backgroundColor: "transparent",
    border: "0 solid black",
    boxSizing: "border-box",
    display: "flex",
    flexBasis: "auto",
    flexDirection: "column",
    flexShrink: 0,
    listStyle: "none",
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: "relative",
    textDecoration: "none",
    zIndex: 0,
  } as object,
  inline: { display: "inline-flex" } as object,
})
