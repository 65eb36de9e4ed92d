import type { ReactNode } from "react"
import type { ViewProps } from "react-native"
import { unstable_createElement } from "react-native-web"

export type SvgProps = Omit<ViewProps, "children"> & {
  width: number | string
  height: number | string
  viewBox: string
  /** The drawing's alignment in a frame with another aspect ratio. */
  preserveAspectRatio?: string
  /** The fill of shapes without their own colour, also available as "currentColor". */
  fill?: string
  /** SVG elements such as `<path>` and `<circle>`. */
  children?: ReactNode
}

/**
 * An SVG drawing that accepts the props of a view. Without a label it is hidden from screen
 * readers.
 */
export const Svg = ({ fill, ...props }: SvgProps) => {
  const isNamed = Boolean(props.accessibilityLabel || props["aria-label"])
  return unstable_createElement("svg", {
    role: isNamed ? "img" : undefined,
    "aria-hidden": !isNamed,
    ...props,
    fill,
    color: fill,
  })
}
