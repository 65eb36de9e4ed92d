import type { ReactNode } from "react"
import type { ViewProps } from "react-native"
import { unstable_createElement } from "react-native-web"

export type SvgProps = Omit<ViewProps, "children"> & {
  width: number | string
  height: number | string
  viewBox: string
  /** Where the drawing lies in a frame of another shape. */
  preserveAspectRatio?: string
  /** What shapes without a colour of their own are filled with; "currentColor" stands for it too. */
  fill?: string
  /** `<path>`, `<circle>` and their like. */
  children?: ReactNode
}

/** A vector drawing that takes the properties of a view. Without a label nobody is told of it. */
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
