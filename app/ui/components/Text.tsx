import { createContext, useContext } from "react"
import { Text as PlainText, type TextProps as PlainTextProps } from "react-native"
import { useKitTheme } from "../theme"
import { createStyle } from "../theme/styles"

/**
 * A text. `h1`, `h3` and `h4` make it a heading. A nested text inherits the style of its parent.
 */
export const Text = ({ h1, h3, h4, style, ...rest }: TextProps) => {
  const { Text: theme } = useKitTheme()
  const isInside = useContext(InsideText)
  const heading = h1 ? theme.h1Style : h3 ? theme.h3Style : h4 ? theme.h4Style : undefined
  const text = (
    <PlainText
      // Even without a value, the prop would create a more expensive element.
      {...(heading && { accessibilityRole: "header" })}
      {...rest}
      style={[!isInside && base, heading && [bold, createStyle(heading)], style]}
    />
  )
  return isInside ? text : <InsideText value={true}>{text}</InsideText>
}

export type TextProps = PlainTextProps & { h1?: boolean; h3?: boolean; h4?: boolean }

const InsideText = createContext(false)

// `maxWidth` breaks long words even if the parent centres the text.
const base = createStyle({ fontSize: 14, maxWidth: "100%" })
const bold = createStyle({ fontWeight: "bold" })
