import type { Ref } from "react"
import { Text, TextInput, type TextInputProps, View } from "react-native"
import type { CreatedStyle } from "../../theme"
import { createStyle } from "../../theme/styles"

/**
 * A field of several lines, as high as its text. Browsers don't offer that, nor texts with more than
 * one look, so the same text is drawn below the field and gives it both.
 */
export const GrowingField = ({ text, children, style, ...rest }: GrowingFieldProps) => {
  const { flex, height, minHeight, maxHeight, ...textStyle } = style
  return (
    <View style={[scrolling, { flex, height, minHeight, maxHeight }]}>
      <View style={filling}>
        <Text aria-hidden style={[textStyle, drawn, !children && hidden]}>
          {children || text || rest.placeholder}
          {/* Gives the last line its height while it is empty. */}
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
  /** What the field holds. */
  text: string
  style: CreatedStyle
  ref?: Ref<TextInput>
}

const scrolling = createStyle({ overflow: "auto" })
const filling = createStyle({ flexGrow: 1 })
/** Fields let each line run the way of its own letters. */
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
