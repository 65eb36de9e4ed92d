import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** A thin line between two rows. */
export const RenderedSeparator = ({ containerStyle }: { containerStyle?: StyleOverride }) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  return <View style={styles.containerStyle} />
}

const blocks = {
  // A border, because browsers always draw thin borders. A view of this height could disappear
  // between two pixels.
  containerStyle: {
    width: "100%",
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
