/*
 * Draws the children a second time in a white box, at the position and size that the caller has
 * measured. This copy is inert, so it takes neither presses nor focus, unless child interaction is
 * allowed.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, useStyles } from "../../theme"
import type { Point, Size } from "../placing/keepOnScreen"

/** Renders the children of a popup again, above the dimmed screen. */
export const AnchorCopy = ({
  anchor,
  allowChildInteraction = false,
  children,
}: AnchorCopyProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View inert={!allowChildInteraction} style={[styles.copy, anchor]}>
      {children}
    </View>
  )
}

type AnchorCopyProps = {
  anchor: Point & Size
  allowChildInteraction?: boolean
  children: ReactNode
}

const blocks = {
  copy: { position: "absolute", backgroundColor: "#fff" },
} satisfies StyleBlocks
