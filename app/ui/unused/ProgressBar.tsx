/*
 * Draws a frame that fills its parent and loops a bar inside it from the left edge to the right
 * one and back.
 */
import { useMemo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { AnimatedView } from "../animations"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * A bar that moves back and forth while an action of unknown duration runs. `process` is its width
 * in percent.
 */
export const ProgressBar = ({ process }: { process: number }) => {
  const [styles] = useStyles([blocks])
  // The bar is `process` percent wide, so its left edge may move to `100 - process`: at 30 it goes
  // to 70%, where its right edge meets the frame's. The memo keeps the same array until `process`
  // changes.
  const toAndFro = useMemo(
    () => [{ left: "0%" }, { left: `${100 - process}%` }, { left: "0%" }],
    [process],
  )
  return (
    <View role="progressbar" accessibilityLabel={common.loading()} style={styles.frame}>
      <AnimatedView
        animation={toAndFro}
        duration={3000}
        easing="ease-in-out-quart"
        iterationCount="infinite"
        style={[styles.bar, { width: `${process}%` }]}
      />
    </View>
  )
}

const blocks = {
  frame: {
    width: "100%",
    height: "100%",
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    overflow: "hidden",
  },
  bar: { height: "100%", backgroundColor: "$neutralLighterColor" },
} satisfies StyleBlocks
