export { Emoji } from "./Emoji"
export type { EmojiEntry } from "./emojis"
