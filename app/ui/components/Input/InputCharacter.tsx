/*
 * Wraps `Input` and puts the length of the text after any right icon. The count follows `value` if
 * the parent gives one, and otherwise a local copy of the last reported text. `containerStyle`
 * goes to the outer view, and `onFocusBorderColor` is held back, so `Input` uses its default
 * colour.
 */
import { useState } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Text } from "../Text"
import { Input, type InputProps } from "./Input"

/** A text field with a character count. */
export const InputCharacter = ({
  onChangeText,
  onFocusBorderColor: _,
  containerStyle,
  characterContainerStyle,
  ...rest
}: InputCharacterProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  // Used for the count only while `value` is undefined. A `defaultValue` of "Ann" starts it at 3.
  const [typed, setTyped] = useState(rest.defaultValue ?? "")
  // The screen may remove some of the typed characters.
  const { length: count } = rest.value ?? typed
  return (
    <View testID="edit_input" style={styles.containerStyle}>
      <Input
        {...rest}
        onChangeText={
          onChangeText &&
          ((text) => {
            onChangeText(text)
            setTyped(text)
          })
        }
        rightIcon={
          <>
            {rest.rightIcon}
            <Text style={styles.count}>{count}</Text>
          </>
        }
        rightIconContainerStyle={[blocks.icons, characterContainerStyle]}
      />
    </View>
  )
}

export type InputCharacterProps = InputProps & { characterContainerStyle?: StyleOverride }

/**
 * The minimum width and right alignment keep the last digit in place when 9 becomes 10.
 */
const blocks = {
  icons: { flexDirection: "row", alignItems: "center", paddingLeft: 0 },
  count: {
    minWidth: 25 * SCALE,
    color: "$neutralColor",
    fontSize: "$tinyFontSize",
    textAlign: "right",
  },
} satisfies StyleBlocks
