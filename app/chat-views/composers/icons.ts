import { common, controls } from "@/foundation"

/** The buttons of a composer in their order. */
export const icons = ["hashtag-square", "at", "clip", "paid-variant"] as const

export type ActionIcon = (typeof icons)[number]

/** The labels for screen readers. */
export const iconNames: Record<ActionIcon, () => string> = {
  "hashtag-square": controls.nameTopic,
  at: controls.mention,
  clip: controls.attach,
  "paid-variant": common.monetize,
}
