export { Emoji } from "./Emoji"
export { EmojiOverlay } from "./EmojiOverlay"
export type { EmojiEntry } from "./emojis"
