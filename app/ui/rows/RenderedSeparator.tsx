import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** The hairline between two rows. */
export const RenderedSeparator = ({ containerStyle }: { containerStyle?: StyleOverride }) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  return <View style={styles.containerStyle} />
}

const blocks = {
  // Browsers draw a thin border everywhere, but a thin box only where it meets the screen's dots.
  containerStyle: {
    width: "100%",
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
