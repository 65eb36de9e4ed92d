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
 * A form field. Its title is the placeholder of the empty field and moves above the text. With
 * `onPress`, the user can't type: the press should open another way to choose the value.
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
  /** Shows the number of characters. The field becomes multiline. */
  withCharacterCounter?: boolean
  /** Shows the title above the field even while the field is empty. */
  isShowDefaultTitle?: boolean
  onPress?: () => void
  inputRef?: Ref<TextInput>
  /** Added to `containerStyle` while there is an error. */
  errorContainerStyle?: StyleOverride
}

const blocks = {
  errorContainerStyle: { marginBottom: 4 },
  inputStyle: { color: "$darkColor", fontSize: "$middleDownFontSize" },
  // Moves the count below the underline, to the place of the error message, at any height of the
  // text.
  lowered: { alignSelf: "flex-end", top: 8 + 14 * SCALE },
  aboveCount: { marginBottom: 2 + 14 * SCALE },
} satisfies StyleBlocks
