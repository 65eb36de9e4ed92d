import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import type { Style } from "@/ui"

/** The look of the bar at the top of a chat, whatever stands in it. */
export const BAR = {
  height: (isAndroid ? 56 : 44) * SCALE,
  paddingTop: 0,
  paddingBottom: 0,
  paddingLeft: 12,
} satisfies Style
