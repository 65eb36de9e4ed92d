/** What a composer offers beside its text, in this order. */
export const icons = ["hashtag-square", "at", "clip", "paid-variant"] as const
