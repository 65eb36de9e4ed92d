/** In milliseconds. On Android, `longPress` is also the usual vibration for everything else. */
const PULSES = { impactLight: 10, longPress: 25 }

export type HapticKind = keyof typeof PULSES

/** Does nothing on devices that can't vibrate or have it switched off. */
export const vibrate = (kind: HapticKind): void => {
  navigator.vibrate?.(PULSES[kind])
}
