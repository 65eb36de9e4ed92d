/*
 * Draws a text with a bare DOM element where its props allow it, and hands it to
 * react-native-web's own component otherwise. The surroundings decide the form: a text inside
 * another becomes a `span` that inherits its look, an outer one a `div` with the full set of
 * defaults. An outer text then tells its descendants through `TextAncestorContext` that they are
 * nested.
 */
import type { ReactNode } from "react"
import type { TextProps } from "react-native"
import { Text as FullText, StyleSheet } from "react-native-web"
import TextAncestorContext from "react-native-web/dist/exports/Text/TextAncestorContext.js"
import { createPlainElement, isComplex, useSurroundings } from "./plainElement"

export const Text = (props: TextProps) => {
  const { isInText, direction } = useSurroundings()
  if (isComplex(props)) return <FullText {...props} />
  const { numberOfLines = 0, dir, ...rest } = props as TextProps & { dir?: "ltr" | "rtl" }
  // Later styles win, so the caller's come last. The clamp is a new object in each render: with 3
  // lines, `findAppearance` stops at it and creates the result without storing it.
  const style = [
    numberOfLines > 1 && { WebkitLineClamp: numberOfLines },
    isInText ? styles.nested$raw : styles.text$raw,
    numberOfLines === 1 && styles.oneLine,
    numberOfLines > 1 && styles.severalLines,
    props.style,
  ]
  if (isInText) return createPlainElement("span", { ...rest, style }, dir ?? direction, dir)
  // Without a `dir` of its own, an outer text takes its direction from its content, while a nested
  // one gets no attribute.
  const text = createPlainElement("div", { ...rest, style }, dir ?? direction, dir ?? "auto")
  if (hasOnlyText(props.children)) return text
  return <TextAncestorContext value={true}>{text}</TextAncestorContext>
}

/**
 * Strings and numbers can't read the context, so the provider is left out for them: `["a", 3]`
 * passes, but an element or null among the children doesn't.
 */
const hasOnlyText = (children: ReactNode): boolean =>
  Array.isArray(children) ? children.every(hasOnlyText) : typeof children !== "object"

const text = {
  backgroundColor: "transparent",
  border: "0 solid black",
  boxSizing: "border-box",
  color: "black",
  display: "inline",
  flexShrink: 0,
  font: "14px System",
  listStyle: "none",
  margin: 0,
  minHeight: 0,
  minWidth: 0,
  padding: 0,
  position: "relative",
  textAlign: "start",
  textDecoration: "none",
  whiteSpace: "pre-wrap",
  wordWrap: "break-word",
}

/** The same as in react-native-web, so that both kinds of texts look the same. */
const styles = StyleSheet.create({
  text$raw: text as object,
  nested$raw: {
    ...text,
    color: "inherit",
    font: "inherit",
    textAlign: "inherit",
    whiteSpace: "inherit",
  } as object,
  oneLine: {
    maxWidth: "100%",
    overflow: "hidden",
    textOverflow: "ellipsis",
    whiteSpace: "nowrap",
    wordWrap: "normal",
  } as object,
  severalLines: {
    display: "-webkit-box",
    maxWidth: "100%",
    overflow: "clip",
    textOverflow: "ellipsis",
    WebkitBoxOrient: "vertical",
  } as object,
})
