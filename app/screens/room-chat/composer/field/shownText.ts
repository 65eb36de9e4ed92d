import { MENTIONS, USER_MENTIONS } from "@/foundation"

/**
 * In a stored message, a mention is a token such as "ºº12$Annºº". The composer shows "@Ann"
 * instead. This type contains the shown text and the positions of its mentions, so that the stored
 * text can be restored.
 */
export type ShownText = {
  text: string
  mentions: readonly Mention[]
}

/** `start` and `end` are positions in the shown text. */
type Mention = { start: number; end: number; token: string }

export const showStored = (stored: string): ShownText => {
  let text = ""
  let read = 0
  const mentions = Array.from(stored.matchAll(MENTIONS), (match): Mention => {
    const [token, , userName, , patientName] = match
    text += stored.slice(read, match.index)
    read = match.index + token.length
    const start = text.length
    text += userName === undefined ? `*${patientName}` : `@${userName}`
    return { start, end: text.length, token }
  })
  return { text: text + stored.slice(read), mentions }
}

/**
 * Replaces a part of the shown text with `written`, which can contain tokens. Returns the new
 * stored text. A mention that is partly replaced becomes plain text.
 */
export const replacePart = (
  { text, mentions }: ShownText,
  { start, end }: { start: number; end: number },
  written: string,
): string => {
  const kept = mentions.filter((mention) => mention.end <= start || mention.start >= end)
  const parts = [...kept, { start, end, token: written }].sort(
    (one, other) => one.start - other.start || one.end - other.end,
  )
  let read = 0
  const stored = parts.map((part) => {
    const before = text.slice(read, part.start)
    read = part.end
    return before + part.token
  })
  return stored.join("") + text.slice(read)
}

/**
 * Returns the new stored text after the user has changed the shown text to `typed`. The caret is at
 * the end of the change. It is needed to find out which of two equal names was deleted.
 */
export const followTyping = (shown: ShownText, typed: string, caret: number): string => {
  const { text } = shown
  const most = Math.min(text.length, typed.length)
  let behind = 0
  while (
    behind < Math.min(most, typed.length - caret) &&
    text.at(-1 - behind) === typed.at(-1 - behind)
  ) {
    behind++
  }
  let before = 0
  while (before < most - behind && text[before] === typed[before]) before++
  const changed = { start: before, end: text.length - behind }
  return replacePart(shown, changed, typed.slice(before, typed.length - behind))
}

/** Returns the stored text before a position in the shown text. */
export const storedBefore = ({ text, mentions }: ShownText, place: number): string =>
  replacePart(
    { text: text.slice(0, place), mentions: mentions.filter(({ end }) => end <= place) },
    {
      start: place,
      end: place,
    },
    "",
  )

/**
 * Creates the token for a mention. Users choose their names, so characters that would end the token
 * early, forge another token or name a topic are removed.
 */
export const writeMention = ({ id, name }: { id: string; name: string }): string =>
  `ºº${id}$${name.replaceAll("º", "").replace(/\s+/g, " ").replaceAll(" #", " ").trim() || id}ºº`

/**
 * Replaces the names in mentions with the current names of the users. `nameOf` returns nothing for
 * unknown users.
 */
export const renameMentions = (
  stored: string,
  nameOf: (id: string) => string | null | undefined,
): string =>
  stored.replace(USER_MENTIONS, (token, id: string) => {
    const name = nameOf(id)
    return name ? writeMention({ id, name }) : token
  })

/** Returns the ids of the mentioned users, in the order of the text. */
export const getMentionsFromMessage = ({ value }: { value: string }): string[] | undefined => {
  const ids = Array.from(value.matchAll(USER_MENTIONS), ([, id = ""]) => id)
  return ids.length ? ids : undefined
}
