import type { ReactNode } from "react"
import { type TextProps, View, type ViewProps } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableHighlight } from "./Touchable"

/** A text with an action, such as a switch, on its right. */
export const LabelWithAction = ({
  text,
  hint,
  description,
  numberOfLinesForText = 1,
  numberOfLines = 1,
  onTextPress,
  actionElement,
  hasOwnAction = false,
  FooterElement,
  onPress,
  disabled = false,
  containerStyle,
  containerRowStyle,
  leftContainerStyle,
  rightContainerStyle,
  footerStyle,
  textStyle,
  descriptionStyle,
  ...rest
}: LabelWithActionProps) => {
  const [styles] = useStyles([
    blocks,
    {
      containerStyle,
      containerRowStyle,
      leftContainerStyle,
      rightContainerStyle,
      footerStyle,
      textStyle,
      descriptionStyle,
    },
  ])
  const isTextButton = hasOwnAction && onPress !== undefined
  const content = (
    <>
      <View style={styles.containerRowStyle}>
        <View
          {...(isTextButton && { role: "button", tabIndex: disabled ? -1 : 0 })}
          style={styles.leftContainerStyle}
        >
          <Text
            numberOfLines={withLargeLetters(numberOfLinesForText)}
            onPress={onTextPress}
            style={styles.textStyle}
          >
            {text}
            {hint}
          </Text>
          {description && (
            <Text
              numberOfLines={withLargeLetters(numberOfLines)}
              onPress={onTextPress}
              style={styles.descriptionStyle}
            >
              {description}
            </Text>
          )}
        </View>
        {actionElement && <View style={styles.rightContainerStyle}>{actionElement}</View>}
      </View>
      {FooterElement && <View style={styles.footerStyle}>{FooterElement}</View>}
    </>
  )
  return onPress ? (
    <TouchableHighlight
      {...rest}
      // Buttons can't contain others. The row still handles all presses on the text.
      {...(isTextButton && { role: "none", tabIndex: -1 })}
      disabled={disabled}
      onPress={() => onPress()}
      style={styles.containerStyle}
    >
      {content}
    </TouchableHighlight>
  ) : (
    <View {...rest} style={styles.containerStyle}>
      {content}
    </View>
  )
}

export type LabelWithActionProps = Pick<
  ViewProps,
  "testID" | "accessibilityLabel" | "role" | "aria-checked"
> & {
  text?: ReactNode
  /** Shown after the text, on the same line. */
  hint?: ReactNode
  /** Shown below the text. */
  description?: ReactNode
  numberOfLinesForText?: number
  /** Limits the description. */
  numberOfLines?: number
  onTextPress?: TextProps["onPress"]
  actionElement?: ReactNode
  /** The action element is a button with another action than the row. */
  hasOwnAction?: boolean
  /** Shown below the row. */
  FooterElement?: ReactNode
  onPress?: () => void
  disabled?: boolean
  containerStyle?: StyleOverride
  containerRowStyle?: StyleOverride
  leftContainerStyle?: StyleOverride
  rightContainerStyle?: StyleOverride
  footerStyle?: StyleOverride
  textStyle?: StyleOverride
  descriptionStyle?: StyleOverride
}

/** Allows more lines with a large text size, so that the same text fits. */
const withLargeLetters = (lines: number) => Math.max(lines, Math.round(lines * SCALE))

const blocks = {
  containerRowStyle: { flexDirection: "row", justifyContent: "space-between", gap: 8 },
  leftContainerStyle: { flexShrink: 1, justifyContent: "center", gap: 2, maxWidth: "75%" },
  rightContainerStyle: { flexShrink: 0, alignSelf: "flex-start" },
  footerStyle: { marginTop: 7 },
  textStyle: { fontSize: "$smallUpFontSize" },
  descriptionStyle: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
