import type { Ref } from "react"
import { Text, TextInput, type TextInputProps, View } from "react-native"
import type { CreatedStyle } from "../../theme"
import { createStyle } from "../../theme/styles"

/**
 * A multiline field that grows with its text and can show formatted text. Browsers support neither,
 * so a copy of the text is rendered below the field: it sets the height and shows the formatting.
 */
export const GrowingField = ({ text, children, style, ...rest }: GrowingFieldProps) => {
  const { flex, height, minHeight, maxHeight, ...textStyle } = style
  return (
    <View style={[scrolling, { flex, height, minHeight, maxHeight }]}>
      <View style={filling}>
        <Text aria-hidden style={[textStyle, drawn, !children && hidden]}>
          {children || text || rest.placeholder}
          {/* Gives an empty last line its height. */}
          {"\u200B"}
        </Text>
        <TextInput
          {...rest}
          multiline
          style={[darkCaret, textStyle, covering, Boolean(children) && seenThrough]}
        />
      </View>
    </View>
  )
}

type GrowingFieldProps = Omit<TextInputProps, "style"> & {
  /** The current text of the field. */
  text: string
  style: CreatedStyle
  ref?: Ref<TextInput>
}

const scrolling = createStyle({ overflow: "auto" })
const filling = createStyle({ flexGrow: 1 })
/** Like the field, choose the text direction for each line separately. */
const drawn = createStyle({ unicodeBidi: "plaintext" })
const hidden = createStyle({ visibility: "hidden" })
const covering = createStyle({
  position: "absolute",
  top: 0,
  left: 0,
  width: "100%",
  height: "100%",
  overflow: "hidden",
})
const seenThrough = createStyle({ color: "transparent" })
const darkCaret = createStyle({ caretColor: "#000" })
