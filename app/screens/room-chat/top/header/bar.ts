import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import type { Style } from "@/ui"

/** The look of the bar at the top of a chat, whatever stands in it. */
export const BAR = {
  // Its content grows with the letters only so far.
  height: (isAndroid ? 56 : 44) * Math.min(SCALE, 1.4),
  paddingTop: 0,
  paddingBottom: 0,
  paddingLeft: 12,
} satisfies Style
