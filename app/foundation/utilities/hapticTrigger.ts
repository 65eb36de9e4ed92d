import { isIOS } from "@/platform/device"
import { type HapticKind, vibrate } from "@/platform/haptics"

/** A short vibration that confirms an action. */
export const hapticTrigger = (kind: HapticKind = isIOS ? "impactLight" : "longPress"): void =>
  vibrate(kind)
