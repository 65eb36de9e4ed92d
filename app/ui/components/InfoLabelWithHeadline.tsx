import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/** A value below its small headline. With `onPress` it can be opened. */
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
  /** In the line of the headline, after it. */
  hint?: ReactNode
  text?: ReactNode
  onPress?: () => void
  /** Only where there is `onPress` too. */
  onLongPress?: TouchableOpacityProps["onLongPress"]
  /** Names by which tests find the value and the headline. */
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
    // Names that run from right to left begin below the headline too.
    alignSelf: "flex-start",
    color: "$secondaryColor",
    fontSize: "$middleDownFontSize",
    lineHeight: 18,
  },
} satisfies StyleBlocks
