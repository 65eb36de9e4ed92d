/*
 * Wraps `Input` in a bar that owns its text and its focus state. Typing, clearing and resetting
 * all go through `setText`, and one effect passes the resulting text to `onChangeText`, so the
 * caller hears of each change in the same way. The focus state controls the background and the
 * button on the right, whose press runs `leave`.
 */
import { type ReactNode, type Ref, useEffect, useState } from "react"
import { type TextInput, View } from "react-native"
import { common, SCALE } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { dismissKeyboard } from "@/platform/keyboard"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { FadeInView } from "./FadeInView"
import { Input, type InputProps } from "./Input"
import { TouchableOpacity } from "./Touchable"

/**
 * The search bar. It keeps its own text, which is reset to `value` whenever `value` or
 * `isSearching` changes.
 */
export const InputSearch = ({
  value = "",
  isSearching,
  onChangeText,
  onFocus,
  onBlur,
  clear,
  leftIcon,
  onLeave,
  inputRef,
  containerStyle,
  ...rest
}: InputSearchProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  // The initial text is reported on mount too, even if it is empty.
  const [text, setText] = useState(value)
  // The right button exists only while this is true. If pressing it took the focus from the field,
  // the button could disappear before the press ends, hence `keepingFocus` around it.
  const [isFocused, setFocused] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: reset the text when a search starts
  useEffect(() => setText(value), [value, isSearching])
  // biome-ignore lint/correctness/useExhaustiveDependencies: report only changes of the text
  useEffect(() => onChangeText?.(text), [text])

  // Serves both forms of the button. With text, the cross clears it and closes the keyboard.
  // Without text, setting "" changes nothing, so the arrow only closes the keyboard.
  const leave = () => {
    // `clear` receives the state setter, so a text it sets is still reported by the effect. The
    // keyboard stays open unless `clear` closes it.
    if (clear) return clear(setText)
    setText("")
    dismissKeyboard()
  }
  return (
    <View style={[styles.containerStyle, isFocused && styles.focused]}>
      <Input
        placeholder={common.search()}
        accessibilityLabel={common.search()}
        {...rest}
        search
        ref={inputRef}
        value={text}
        onChangeText={setText}
        onFocus={(event) => {
          // The caller's handler is taken out of `rest` and called here, because this prop comes
          // after the spread and would replace it.
          setFocused(true)
          onFocus?.(event)
        }}
        onBlur={(event) => {
          setFocused(false)
          onBlur?.(event)
        }}
        leftIcon={
          leftIcon ??
          (onLeave ? (
            <Icon
              name="arrow-back-bold"
              size={18}
              color="$neutralColor"
              accessibilityLabel={common.goBack()}
              onPress={onLeave}
            />
          ) : (
            <Icon name="loupe-bold" size={15} color="$neutralColor" />
          ))
        }
        rightIcon={
          isFocused && (
            <FadeInView {...keepingFocus}>
              <TouchableOpacity
                accessibilityLabel={text ? common.cancel() : common.close()}
                tabIndex={-1}
                onPress={leave}
                style={styles.leave}
              >
                <Icon
                  name={text ? "cross-bold" : "arrow-down-bold"}
                  size={15}
                  color="$neutralColor"
                />
              </TouchableOpacity>
            </FadeInView>
          )
        }
        inputContainerStyle={blocks.line}
        inputStyle={blocks.text}
      />
    </View>
  )
}

export type InputSearchProps = Omit<InputProps, "ref" | "search"> & {
  /** Any change resets the text to `value`. */
  isSearching?: boolean
  /** Replaces the default action, which clears the text and closes the keyboard. */
  clear?: (setText: (text: string) => void) => void
  /**
   * Null or undefined gives the default icon. Another value also replaces the arrow, the only
   * caller of `onLeave`, so such an icon has to handle leaving itself.
   */
  leftIcon?: ReactNode
  /** Ends the search. Shows an arrow for it. */
  onLeave?: () => void
  /**
   * Gives access to the text field, since `ref` is left out of the props.
   */
  inputRef?: Ref<TextInput>
}

/**
 * In `leave`, the negative margin takes the padding back from the layout: an icon of 15 gets a
 * touch area of 15 + 2 * 13 = 41 without needing more room.
 */
const blocks = {
  containerStyle: {
    paddingHorizontal: 12,
    borderRadius: 10,
    backgroundColor: "$neutralLightestColor",
  },
  focused: { backgroundColor: "$lightColor" },
  line: { borderBottomWidth: 0 },
  text: { minHeight: 44 * SCALE, fontSize: "$middleFontSize" },
  leave: { padding: 13, margin: -13 },
} satisfies StyleBlocks
