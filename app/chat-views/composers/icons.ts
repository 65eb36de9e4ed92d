import { common, controls } from "@/foundation"

/** What a composer offers beside its text, in this order. */
export const icons = ["hashtag-square", "at", "clip", "paid-variant"] as const

export type ActionIcon = (typeof icons)[number]

/** What screen readers call them. */
export const iconNames: Record<ActionIcon, () => string> = {
  "hashtag-square": controls.nameTopic,
  at: controls.mention,
  clip: controls.attach,
  "paid-variant": common.monetize,
}
