import { isIOS } from "@/platform/device"
import { type HapticKind, vibrate } from "@/platform/haptics"

/** A short pulse that says: understood. */
export const hapticTrigger = (kind: HapticKind = isIOS ? "impactLight" : "longPress"): void =>
  vibrate(kind)
