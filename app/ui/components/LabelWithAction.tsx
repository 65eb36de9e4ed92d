import type { ReactNode } from "react"
import { type TextProps, View, type ViewProps } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableHighlight } from "./Touchable"

/** A text with something to press at its right end. */
export const LabelWithAction = ({
  text,
  hint,
  description,
  numberOfLinesForText = 1,
  numberOfLines = 1,
  onTextPress,
  actionElement,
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
  const content = (
    <>
      <View style={styles.containerRowStyle}>
        <View style={styles.leftContainerStyle}>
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
  /** In the line of the text, after it. */
  hint?: ReactNode
  /** Below the text. */
  description?: ReactNode
  numberOfLinesForText?: number
  /** Of the description. */
  numberOfLines?: number
  onTextPress?: TextProps["onPress"]
  actionElement?: ReactNode
  /** Below the row. */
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

/** The same text takes more lines then. */
const withLargeLetters = (lines: number) => Math.max(lines, Math.round(lines * SCALE))

const blocks = {
  containerRowStyle: { flexDirection: "row", justifyContent: "space-between", gap: 8 },
  leftContainerStyle: { flexShrink: 1, justifyContent: "center", gap: 2, maxWidth: "75%" },
  rightContainerStyle: { flexShrink: 0, alignSelf: "flex-start" },
  footerStyle: { marginTop: 7 },
  textStyle: { fontSize: "$smallUpFontSize" },
  descriptionStyle: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
