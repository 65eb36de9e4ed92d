import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** Slides its content open and shut. */
export const Collapse = ({ isOpen, containerStyle, children }: CollapseProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  return (
    <View style={[styles.rows, isOpen ? styles.open : styles.closed, styles.containerStyle]}>
      <View style={styles.content}>{children}</View>
    </View>
  )
}

export type CollapseProps = {
  isOpen: boolean
  containerStyle?: StyleOverride
  children?: ReactNode
}

const blocks = {
  // Animating the grid row from 0fr to 1fr works for content of any height.
  rows: {
    display: "grid",
    transitionProperty: "grid-template-rows, visibility",
    transitionDuration: "300ms",
    transitionTimingFunction: "ease-in-out",
  },
  // With `visibility: "visible"`, it would stay visible when the whole screen is hidden.
  open: { gridTemplateRows: "1fr" },
  closed: { gridTemplateRows: "0fr", visibility: "hidden" },
  // With "hidden", the browser could scroll it during the animation, and a click would miss its row.
  content: { minHeight: 0, overflow: "clip" },
} satisfies StyleBlocks
