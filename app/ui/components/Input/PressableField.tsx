/*
 * Builds a button from the same frame and title as a text field, with plain text where the input
 * would be. The text is the value or, without one, the placeholder, which defaults to the title.
 * The component keeps no state: a press only calls `onPress`, and the parent must pass the new
 * `value` back.
 */
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Text } from "../Text"
import { TouchableOpacity } from "../Touchable"
import { FieldFrame } from "./FieldFrame"
import { FieldTitle } from "./FieldTitle"

/** Looks like a text field. Pressing it opens another way to choose the value. */
export const PressableField = ({
  title,
  value,
  placeholder = title,
  errorMessage,
  disabled,
  onPress,
  containerStyle,
  inputContainerStyle,
  inputStyle,
}: PressableFieldProps) => {
  const [styles] = useStyles([blocks, { inputStyle }])
  return (
    <TouchableOpacity
      aria-invalid={errorMessage ? true : undefined}
      disabled={disabled}
      onPress={onPress}
    >
      <FieldFrame
        errorMessage={errorMessage}
        disabled={disabled}
        containerStyle={containerStyle}
        inputContainerStyle={inputContainerStyle}
        label={
          <FieldTitle isRead isShown={Boolean(value) || placeholder !== title}>
            {title}
          </FieldTitle>
        }
      >
        <Text style={[styles.inputStyle, (!value || disabled) && styles.placeholder]}>
          {value || placeholder}
        </Text>
      </FieldFrame>
    </TouchableOpacity>
  )
}

type PressableFieldProps = {
  title?: string
  value?: string
  /**
   * With the title "Date" and no value, "Date" stands in the field and the title above is hidden.
   * A different placeholder makes both visible.
   */
  placeholder?: string
  errorMessage?: string
  disabled?: boolean
  onPress: () => void
  containerStyle?: StyleOverride
  inputContainerStyle?: StyleOverride
  inputStyle?: StyleOverride
}

/**
 * `placeholder` is applied after `inputStyle`, so its grey also wins over a caller's colour, for a
 * disabled field too.
 */
const blocks = {
  inputStyle: { flex: 1, paddingVertical: 10 },
  placeholder: { color: "$neutralColor" },
} satisfies StyleBlocks
