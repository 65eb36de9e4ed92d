import { type Ref, useState } from "react"
import type { TextInput } from "react-native"
import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { FieldTitle } from "./FieldTitle"
import { Input, type InputProps } from "./Input"
import { InputCharacter } from "./InputCharacter"
import { PressableField } from "./PressableField"

/**
 * A field of a form. Its title stands in the empty field and floats above the filled one. With
 * `onPress` nothing can be typed: the press opens another way to choose the value.
 */
export const InputWithLabel = ({
  title,
  placeholder,
  autoFocus = false,
  withCharacterCounter = false,
  isShowDefaultTitle = false,
  onPress,
  inputRef,
  containerStyle,
  errorContainerStyle,
  inputStyle,
  ...rest
}: InputWithLabelProps) => {
  const { value, defaultValue, errorMessage, disabled, inputContainerStyle } = rest
  const takesFocus = autoFocus && isAndroid
  const [isFocused, setFocused] = useState(takesFocus)
  const [styles] = useStyles([blocks, { errorContainerStyle, inputStyle }])
  const looks = {
    containerStyle: [
      withCharacterCounter && errorMessage === undefined && styles.aboveCount,
      containerStyle,
      errorMessage !== undefined && styles.errorContainerStyle,
    ],
    inputStyle: styles.inputStyle,
  }
  if (onPress) {
    return (
      <PressableField
        title={title}
        value={value}
        placeholder={placeholder}
        errorMessage={errorMessage}
        disabled={disabled}
        onPress={onPress}
        inputContainerStyle={inputContainerStyle}
        {...looks}
      />
    )
  }
  const isTitleShown = isShowDefaultTitle || isFocused || Boolean(value || defaultValue)
  const Field = withCharacterCounter ? InputCharacter : Input
  return (
    <Field
      accessibilityLabel={title}
      {...rest}
      {...(withCharacterCounter && {
        multiline: true,
        characterContainerStyle: errorMessage === undefined && styles.lowered,
      })}
      {...looks}
      ref={inputRef}
      autoFocus={takesFocus}
      label={<FieldTitle isShown={isTitleShown}>{title}</FieldTitle>}
      placeholder={placeholder ?? (isFocused && !autoFocus ? undefined : title)}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
    />
  )
}

export type InputWithLabelProps = Omit<
  InputProps,
  "label" | "onPress" | "onFocus" | "onBlur" | "ref"
> & {
  title?: string
  /** Says how many letters the field holds, which grows with its text. */
  withCharacterCounter?: boolean
  /** The title is above the field even while that is empty. */
  isShowDefaultTitle?: boolean
  onPress?: () => void
  inputRef?: Ref<TextInput>
  /** Laid over the whole while there is an error. */
  errorContainerStyle?: StyleOverride
}

const blocks = {
  errorContainerStyle: { marginBottom: 4 },
  inputStyle: { color: "$darkColor", fontSize: "$middleDownFontSize" },
  // The count stands below the line, where the error would be, however high the text is.
  lowered: { alignSelf: "flex-end", top: 8 + 14 * SCALE },
  aboveCount: { marginBottom: 2 + 14 * SCALE },
} satisfies StyleBlocks
