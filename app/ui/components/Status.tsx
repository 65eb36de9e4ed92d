import { common } from "@/foundation"
import { Svg } from "@/platform/drawing"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** A dot that shows whether a user is online. */
export const Status = ({ status, size = 8, containerStyle }: StatusProps) => {
  const [styles, themeValue] = useStyles([blocks, { containerStyle }])
  if (!status) return null
  const isOffline = status === "offline"
  const diameter = size + BORDER
  // An SVG stays round at fractional pixel positions, unlike a view with a border radius.
  return (
    <Svg
      accessibilityLabel={isOffline ? status : common.online()}
      width={diameter}
      height={diameter}
      viewBox={`0 0 ${diameter} ${diameter}`}
      style={styles.containerStyle}
    >
      <circle
        cx="50%"
        cy="50%"
        r={size / 2}
        strokeWidth={BORDER}
        fill={String(themeValue(isOffline ? "#fff" : "$primaryColor"))}
        stroke={String(themeValue(isOffline ? "$neutralColor" : "#fff"))}
      />
    </Svg>
  )
}

export type StatusProps = {
  /** "offline", or any other value for online. Without it, nothing is shown. */
  status?: string
  size?: number
  containerStyle?: StyleOverride
}

const BORDER = 1.5

const blocks = {
  // Don't cut off the edge of the circle at fractional pixel positions.
  containerStyle: { overflow: "visible" },
} satisfies StyleBlocks
