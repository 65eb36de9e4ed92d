import { type ReactNode, type Ref, useId, useImperativeHandle, useRef, useState } from "react"
import { TextInput, type TextInputProps } from "react-native"
import { SCALE } from "@/foundation"
import { setText } from "@/platform/inputs"
import { getKeyboardState } from "@/platform/keyboard"
import { useUnsavedWork } from "@/platform/updates"
import { type StyleBlocks, type StyleOverride, useKitTheme, useStyles } from "../../theme"
import { cleanSearchText } from "./cleanSearchText"
import { FieldFrame, type FieldFrameProps } from "./FieldFrame"
import { GrowingField } from "./GrowingField"
import { useBlurWithScreen } from "./useBlurWithScreen"
import { useTypedText } from "./useTypedText"

/** A text field. With `multiline` or `isWrapped`, it grows with its text. */
export const Input = ({
  search = false,
  isWrapped = false,
  disabled = false,
  isStored = false,
  onFocusBorderColor = "$primaryColor",
  onFocusStyle = { borderBottomColor: onFocusBorderColor },
  onFocus,
  onBlur,
  onChangeText,
  label,
  errorMessage,
  leftIcon,
  rightIcon,
  containerStyle,
  inputContainerStyle,
  inputStyle,
  leftIconContainerStyle,
  rightIconContainerStyle,
  errorStyle,
  ref,
  ...rest
}: InputProps) => {
  const { Input: theme } = useKitTheme()
  const [styles, themeValue] = useStyles([
    blocks,
    { inputStyle: [{ fontSize: theme.fontSize }, inputStyle] },
  ])
  const [isFocused, setFocused] = useState(false)
  const field = useRef<TextInput>(null)
  const [text, follow] = useTypedText(field, rest)
  const [firstText] = useState(text)
  useUnsavedWork(!search && text !== firstText && (isFocused || !isStored))
  useBlurWithScreen(field)
  useImperativeHandle(ref, () => {
    const setNativeProps = (change: { text?: string }) => {
      if (change.text === undefined) return
      setText(field.current!, change.text)
      follow(change.text)
    }
    return Object.assign(field.current!, {
      setNativeProps,
      clear: () => setNativeProps({ text: "" }),
    })
  }, [follow])

  const errorId = useId()
  const { multiline = false, submitBehavior = multiline ? "newline" : "blurAndSubmit" } = rest
  const clean = search ? cleanSearchText : isWrapped ? replaceLineBreaks : keep
  const fieldProps: TextInputProps & { ref: Ref<TextInput> } = {
    editable: !disabled,
    placeholderTextColor: themeValue("$neutralColor"),
    ...(errorMessage && { "aria-describedby": errorId, "aria-invalid": true }),
    ...(search && { inputMode: "search", returnKeyType: "search" }),
    ...rest,
    ref: field,
    submitBehavior: submitBehavior === "blurAndSubmit" ? "submit" : submitBehavior,
    onSubmitEditing: (event) => {
      rest.onSubmitEditing?.(event)
      // Closes the on-screen keyboard. Users of other keyboards would lose their place.
      if (submitBehavior === "blurAndSubmit" && getKeyboardState().isShown) field.current?.blur()
    },
    onFocus: (event) => {
      setFocused(true)
      onFocus?.(event)
    },
    onBlur: (event) => {
      setFocused(false)
      onBlur?.(event)
    },
    onChangeText: (typed) => {
      follow(typed)
      onChangeText?.(clean(typed))
    },
  }
  return (
    <FieldFrame
      label={label}
      errorMessage={errorMessage}
      errorId={errorId}
      leftIcon={leftIcon}
      rightIcon={rightIcon}
      disabled={disabled}
      containerStyle={containerStyle}
      inputContainerStyle={inputContainerStyle}
      errorStyle={errorStyle}
      leftIconContainerStyle={leftIconContainerStyle}
      rightIconContainerStyle={rightIconContainerStyle}
      focusStyle={isFocused && onFocusStyle}
    >
      {multiline || isWrapped ? (
        <GrowingField {...fieldProps} text={text} style={styles.inputStyle} />
      ) : (
        <TextInput {...fieldProps} style={styles.inputStyle} />
      )}
    </FieldFrame>
  )
}

export type InputProps = Omit<TextInputProps, "style" | "children"> &
  Omit<FieldFrameProps, "errorId" | "focusStyle" | "children"> & {
    /** Removes line breaks and double spaces from the text. */
    search?: boolean
    /** Shows a long text completely, in several lines, although it can't have line breaks. */
    isWrapped?: boolean
    /** The owner stores the text, so that it isn't lost when the client restarts. */
    isStored?: boolean
    onFocusBorderColor?: string
    /** Applied to the frame while the field has the focus. Replaces `onFocusBorderColor`. */
    onFocusStyle?: StyleOverride
    /** The formatted text of a `multiline` field. It must have the same characters as the value. */
    children?: ReactNode
    inputStyle?: StyleOverride
    ref?: Ref<TextInput>
  }

const keep = (text: string): string => text
const replaceLineBreaks = (text: string): string => text.replace(/[\r\n]+/g, " ")

const blocks = {
  inputStyle: {
    flex: 1,
    minWidth: 0,
    minHeight: 20 * SCALE + 20,
    paddingVertical: 10,
    color: "$darkColor",
  },
} satisfies StyleBlocks
