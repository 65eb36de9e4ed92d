import { common, getThemeValue } from "@/foundation"
import { Svg } from "@/platform/drawing"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** A dot that says whether somebody is there. */
export const Status = ({ status, size = 8, containerStyle }: StatusProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  if (!status) return null
  const isOffline = status === "offline"
  const diameter = size + BORDER
  // A drawing stays round where the dot lies between the screen's own dots; a box doesn't.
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
        fill={String(getThemeValue(isOffline ? "#fff" : "$primaryColor"))}
        stroke={String(getThemeValue(isOffline ? "$neutralColor" : "#fff"))}
      />
    </Svg>
  )
}

export type StatusProps = {
  /** "offline", or anything else for somebody who is there. Without it nothing is drawn. */
  status?: string
  size?: number
  containerStyle?: StyleOverride
}

const BORDER = 1.5

const blocks = {
  // Its edge may lie between the screen's dots.
  containerStyle: { overflow: "visible" },
} satisfies StyleBlocks
