/*
 * Draws two circles of the same geometry on top of each other, a full one for the rest and a
 * dashed one for the completed part, and spins both endlessly in an animated layer. The limited
 * percentage feeds both the accessible value and the length of the dash. The children come after
 * that layer and outside of it, so they stay upright in the centre.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import type { Frame } from "@/platform/animations"
import { Svg } from "@/platform/drawing"
import { AnimatedView } from "../animations"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * A ring that shows progress. It rotates, so that the user sees activity even while `percent` stays
 * the same.
 */
export const ProgressCircle = ({
  percent = 0,
  radius = 32,
  borderWidth = 4,
  color = "#fff",
  bgColor = "#000",
  shadowColor = "#000",
  children,
}: ProgressCircleProps) => {
  const [styles] = useStyles([blocks])
  const side = 2 * radius
  // Cuts off values outside of 0 to 100, so 130 becomes 100. The circle declares a path length of
  // 100, so the result is the dash length without further conversion.
  const done = Math.max(0, Math.min(percent, 100))
  // SVG centres a stroke on its path, so the radius gives up half of the border: 32 and 4 make 30,
  // and the stroke ends at 32, the edge of the box.
  const ring = { cx: radius, cy: radius, r: radius - borderWidth / 2, strokeWidth: borderWidth }
  return (
    <View
      role="progressbar"
      accessibilityLabel={common.loading()}
      aria-valuenow={Math.round(done)}
      style={[styles.box, { width: side, height: side }]}
    >
      <AnimatedView
        animation={TURN}
        duration={1000}
        easing="ease-in-out-quad"
        iterationCount="infinite"
        style={styles.ring}
      >
        <Svg width={side} height={side} viewBox={`0 0 ${side} ${side}`} fill="none">
          <circle {...ring} fill={bgColor} stroke={shadowColor} />
          <circle
            {...ring}
            stroke={color}
            strokeLinecap="round"
            pathLength={100}
            strokeDasharray={`${done} 100`}
            transform={`rotate(-90 ${radius} ${radius})`}
          />
        </Svg>
      </AnimatedView>
      {children}
    </View>
  )
}

export type ProgressCircleProps = PropsWithChildren<{
  percent?: number
  radius?: number
  borderWidth?: number
  /** The colour of the completed part. */
  color?: string
  bgColor?: string
  /** The colour of the remaining part. */
  shadowColor?: string
}>

const TURN: readonly Frame[] = [{ rotate: 0 }, { rotate: 360 }]

const blocks = {
  box: { alignItems: "center", justifyContent: "center" },
  ring: { position: "absolute", top: 0, left: 0 },
} satisfies StyleBlocks
