import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/** A value with a small headline above it. */
export const InfoLabelWithHeadline = ({
  headlineText,
  hint,
  text,
  onPress,
  onLongPress,
  labelTestName,
  headlineTestName,
  containerStyle,
  headlineTextStyle,
  textStyle,
}: InfoLabelWithHeadlineProps) => {
  const [styles] = useStyles([blocks, { containerStyle, headlineTextStyle, textStyle }])
  const content = (
    <>
      <Text testID={headlineTestName} style={styles.headlineTextStyle}>
        {headlineText}
        {hint}
      </Text>
      <Text testID={labelTestName} style={styles.textStyle}>
        {text}
      </Text>
    </>
  )
  return onPress ? (
    <TouchableOpacity
      onPress={() => onPress()}
      onLongPress={onLongPress}
      style={styles.containerStyle}
    >
      {content}
    </TouchableOpacity>
  ) : (
    <View style={styles.containerStyle}>{content}</View>
  )
}

export type InfoLabelWithHeadlineProps = {
  headlineText?: ReactNode
  /** Shown after the headline, on the same line. */
  hint?: ReactNode
  text?: ReactNode
  onPress?: () => void
  /** Works only together with `onPress`. */
  onLongPress?: TouchableOpacityProps["onLongPress"]
  /** Test IDs of the value and the headline. */
  labelTestName?: string
  headlineTestName?: string
  containerStyle?: StyleOverride
  headlineTextStyle?: StyleOverride
  textStyle?: StyleOverride
}

const blocks = {
  containerStyle: { marginBottom: 20 },
  headlineTextStyle: { marginBottom: 4, color: "$neutralColor", fontSize: "$smallFontSize" },
  textStyle: {
    // Keeps right-to-left text aligned with the headline.
    alignSelf: "flex-start",
    color: "$secondaryColor",
    fontSize: "$middleDownFontSize",
    lineHeight: 18,
  },
} satisfies StyleBlocks
