import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useKitTheme, useStyles } from "../../theme"
import { Text } from "../Text"

/** The frame of a text field: label, icons, underline and error message. */
export const FieldFrame = ({
  label,
  errorMessage,
  errorId,
  leftIcon,
  rightIcon,
  disabled = false,
  focusStyle,
  containerStyle,
  inputContainerStyle,
  leftIconContainerStyle,
  rightIconContainerStyle,
  errorStyle,
  children,
}: FieldFrameProps) => {
  const { Input: theme } = useKitTheme()
  const [styles] = useStyles([
    blocks,
    {
      containerStyle,
      inputContainerStyle: [
        theme.inputContainerStyle,
        focusStyle,
        errorMessage !== undefined && { borderBottomColor: "$errorColor" },
        inputContainerStyle,
      ],
      leftIconContainerStyle,
      rightIconContainerStyle,
      errorStyle,
    },
  ])
  return (
    <View style={styles.containerStyle}>
      {label}
      <View style={[styles.inputContainerStyle, disabled && styles.disabled]}>
        {leftIcon && <View style={styles.leftIconContainerStyle}>{leftIcon}</View>}
        {children}
        {rightIcon && <View style={styles.rightIconContainerStyle}>{rightIcon}</View>}
      </View>
      {/* Stays while it is empty, because screen readers may ignore a region that appears with its text. */}
      <View id={errorId} aria-live="polite">
        {errorMessage && (
          <Text numberOfLines={5} style={styles.errorStyle}>
            {errorMessage}
          </Text>
        )}
      </View>
    </View>
  )
}

export type FieldFrameProps = {
  /** Shown above the field. */
  label?: ReactNode
  /** Shown below the field. The underline takes the colour of the error. */
  errorMessage?: string
  errorId?: string
  leftIcon?: ReactNode
  rightIcon?: ReactNode
  disabled?: boolean
  /** Applied to the frame while the field has the focus. */
  focusStyle?: StyleOverride
  containerStyle?: StyleOverride
  inputContainerStyle?: StyleOverride
  leftIconContainerStyle?: StyleOverride
  rightIconContainerStyle?: StyleOverride
  errorStyle?: StyleOverride
  children?: ReactNode
}

const blocks = {
  inputContainerStyle: { flexDirection: "row", alignItems: "center", minHeight: 41 },
  disabled: { opacity: 0.5 },
  leftIconContainerStyle: { paddingRight: 8 },
  rightIconContainerStyle: { paddingLeft: 8 },
  errorStyle: { marginTop: 4, color: "$errorColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
