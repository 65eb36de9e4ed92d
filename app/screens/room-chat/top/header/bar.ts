import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import type { Style } from "@/ui"

/** The style that the headers of a chat and of comments share. */
export const BAR = {
  // The content stops growing at this text size.
  height: (isAndroid ? 56 : 44) * Math.min(SCALE, 1.4),
  paddingTop: 0,
  paddingBottom: 0,
  paddingLeft: 12,
} satisfies Style
