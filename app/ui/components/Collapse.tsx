import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** Slides its content open and shut. */
export const Collapse = ({ isOpen, containerStyle, children }: CollapseProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  return (
    <View style={[styles.closed, isOpen && styles.open, styles.containerStyle]}>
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
  closed: {
    display: "grid",
    gridTemplateRows: "0fr",
    visibility: "hidden",
    transitionProperty: "grid-template-rows, visibility",
    transitionDuration: "300ms",
    transitionTimingFunction: "ease-in-out",
  },
  open: { gridTemplateRows: "1fr", visibility: "visible" },
  // With "hidden", the browser could scroll it during the animation, and a click would miss its row.
  content: { minHeight: 0, overflow: "clip" },
} satisfies StyleBlocks
