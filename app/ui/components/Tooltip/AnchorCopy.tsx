import type { ReactNode } from "react"
import { View } from "react-native"
import { createStyle } from "../../theme/styles"
import type { Point, Size } from "../Overlay/keepOnScreen"

/** Renders the children of a popup again, above the dimmed screen. */
export const AnchorCopy = ({
  anchor,
  allowChildInteraction = false,
  children,
}: AnchorCopyProps) => (
  <View inert={!allowChildInteraction} style={[style, anchor]}>
    {children}
  </View>
)

type AnchorCopyProps = {
  anchor: Point & Size
  allowChildInteraction?: boolean
  children: ReactNode
}

const style = createStyle({ position: "absolute", backgroundColor: "#fff" })
