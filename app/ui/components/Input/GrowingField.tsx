import type { Ref } from "react"
import { Text, TextInput, type TextInputProps, View } from "react-native"
import { type CreatedStyle, type StyleBlocks, useStyles } from "../../theme"

/**
 * A multiline field that grows with its text and can show formatted text. Browsers support neither,
 * so a copy of the text is rendered below the field: it sets the height and shows the formatting.
 */
export const GrowingField = ({ text, children, style, ...rest }: GrowingFieldProps) => {
  const [styles] = useStyles([blocks])
  const { flex, height, minHeight, maxHeight, ...textStyle } = style
  return (
    <View style={[styles.scrolling, { flex, height, minHeight, maxHeight }]}>
      <View style={styles.filling}>
        <Text aria-hidden style={[textStyle, styles.drawn, !children && styles.hidden]}>
          {children || text || rest.placeholder}
          {/* Gives an empty last line its height. */}
          {"\u200B"}
        </Text>
        <TextInput
          {...rest}
          multiline
          style={[
            styles.caret,
            textStyle,
            styles.covering,
            Boolean(children) && styles.seenThrough,
          ]}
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

const blocks = {
  scrolling: { overflow: "auto" },
  filling: { flexGrow: 1 },
  // Like the field, choose the text direction for each line separately.
  drawn: { unicodeBidi: "plaintext" },
  hidden: { visibility: "hidden" },
  covering: {
    position: "absolute",
    top: 0,
    left: 0,
    width: "100%",
    height: "100%",
    overflow: "hidden",
  },
  seenThrough: { color: "transparent" },
  caret: { caretColor: "#000" },
} satisfies StyleBlocks
