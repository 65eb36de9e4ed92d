/*
 * Draws a switch that owns its state and lets the parent override it by passing a different value.
 * A press flips the state and reports it. A render with changed props adjusts the state before
 * anything is drawn. The picture of the switch holds no state, so rows that handle the press
 * themselves can use it alone.
 */
import { useState } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { isIOS } from "@/platform/device"
import { filled, outlined, type StyleBlocks, useStyles } from "../theme"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/**
 * A switch. It keeps its own state, which changes on press and whenever `value` or `defaultValue`
 * changes.
 */
export const Toggle = ({
  value,
  defaultValue,
  onChange,
  disabled = false,
  ...rest
}: ToggleProps) => {
  const [styles] = useStyles([blocks])
  // Either prop being true starts the switch on, so `defaultValue={false}` with `value={true}` is
  // on.
  const [isOn, setOn] = useState(Boolean(defaultValue || value))
  const [previous, setPrevious] = useState({ value, defaultValue })
  // Setting state while rendering makes React render again at once, so the old position is never
  // shown. `previous` must be updated in the same step, or this condition would stay true and the
  // renders would repeat without end.
  if (previous.value !== value || previous.defaultValue !== defaultValue) {
    setPrevious({ value, defaultValue })
    // A prop that becomes undefined leaves the state alone. If both props change together,
    // `defaultValue` wins because it is set last.
    if (value !== undefined && value !== previous.value) setOn(value)
    if (defaultValue !== undefined && defaultValue !== previous.defaultValue) setOn(defaultValue)
  }
  return (
    <TouchableOpacity
      activeOpacity={0.8}
      {...rest}
      role="switch"
      aria-checked={isOn}
      disabled={disabled}
      onPress={() => {
        setOn(!isOn)
        // The parent can't refuse a press by keeping `value` as it is: the switch has already
        // moved, and an unchanged prop doesn't move it back.
        onChange?.(!isOn)
      }}
      style={styles.container}
    >
      <ToggleTrack isOn={isOn} disabled={disabled} />
    </TouchableOpacity>
  )
}

export type ToggleProps = Pick<TouchableOpacityProps, "testID" | "accessibilityLabel"> & {
  value?: boolean
  defaultValue?: boolean
  /** Called with the new state. */
  onChange?: (isOn: boolean) => void
  disabled?: boolean
}

/** Only the picture of a switch, for rows that are a switch as a whole. */
export const ToggleTrack = ({ isOn, disabled }: { isOn: boolean; disabled?: boolean }) => {
  const [styles] = useStyles([blocks])
  return (
    <View
      {...outlined}
      style={[styles.track, isOn && styles.trackOn, disabled && styles.trackDisabled]}
    >
      <View {...filled} style={[styles.thumb, isOn && styles.thumbOn]} />
    </View>
  )
}

/**
 * The sizes depend on each other: the thumb of 20 and the padding of 2 on both sides fill the
 * height of 24, and the thumb travels 40 - 2 * 2 - 20 = 16. Change them together.
 */
const blocks = {
  // Padding with a negative margin enlarges the touch area without changing the layout.
  container: { padding: 8, margin: -8, borderRadius: 20 },
  track: {
    width: 40 * SCALE,
    height: 24 * SCALE,
    padding: 2 * SCALE,
    borderRadius: 12 * SCALE,
    backgroundColor: isIOS ? "$neutralLightestColor" : "$neutralLighterColor",
    transitionProperty: "background-color",
    transitionDuration: "150ms",
  },
  trackOn: { backgroundColor: "$primaryColor" },
  trackDisabled: isIOS ? { backgroundColor: "$secondaryColor" } : { opacity: 0.6 },
  thumb: {
    width: 20 * SCALE,
    height: 20 * SCALE,
    borderRadius: 10 * SCALE,
    backgroundColor: "#fff",
    boxShadow: "0 1px 3px rgba(0, 0, 0, .3)",
    transitionProperty: "transform",
    transitionDuration: "150ms",
  },
  thumbOn: { transform: [{ translateX: 16 * SCALE }] },
} satisfies StyleBlocks
