/** Milliseconds of vibration that feel like the named pulse. */
const PULSES = { impactLight: 10, longPress: 25 }

export type HapticKind = keyof typeof PULSES

/** Nothing happens on devices that can't vibrate or are set not to. */
export const vibrate = (kind: HapticKind): void => {
  navigator.vibrate?.(PULSES[kind])
}
