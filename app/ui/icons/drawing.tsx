import type { ReactElement, ReactNode } from "react"

/** SVG shapes on a grid of 256 by 256. Shapes without a colour use the icon's colour. */
export type Drawing = ReactElement

/** Line widths on that grid. */
const REGULAR = 16
export const BOLD = 24

/** Extracts the path from an SVG file. All files of the icon set have exactly one path. */
export const picture = (file: string): Drawing => <path d={/ d="([^"]+)"/.exec(file)?.[1]} />

export const mirrored = (drawing: Drawing): Drawing => (
  <g transform="matrix(-1 0 0 1 256 0)">{drawing}</g>
)

export const line = (d: string, width = REGULAR, color = "currentColor"): Drawing => (
  <path
    d={d}
    fill="none"
    stroke={color}
    strokeWidth={width}
    strokeLinecap="round"
    strokeLinejoin="round"
  />
)

export const inColor = (color: string, shapes: ReactNode): Drawing => (
  <g fill={color} color={color}>
    {shapes}
  </g>
)

/** Scales a drawing and moves its centre to the given height. */
export const scaled = (drawing: Drawing, scale: number, y: number): Drawing => (
  <g transform={`translate(128 ${y}) scale(${scale}) translate(-128 -128)`}>{drawing}</g>
)
