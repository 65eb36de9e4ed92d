import { USER_MENTION_REGEXP, USER_PATIENT_REGEXP } from "@/foundation"

/**
 * Messages are stored with a token for everybody whom they mention, "ºº12$Annºº"; whoever writes
 * sees "@Ann" in its place. The field has but the shown text, so this tells where tokens stand in it.
 */
export type ShownText = {
  text: string
  mentions: readonly Mention[]
}

/** `start` and `end` are places in the shown text. */
export type Mention = { start: number; end: number; token: string }

export const showStored = (stored: string): ShownText => {
  let text = ""
  let read = 0
  const mentions = Array.from(stored.matchAll(TOKENS), (match): Mention => {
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
 * The stored text after a part of the shown one was replaced by `written`, which may hold tokens. A
 * mention that the change reaches into is one no longer; what is left of it stays as plain text.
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
 * The stored text after the shown one has become `typed`, with the caret right behind the change.
 * Without the caret it could not be told which of two equal names was deleted.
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

/** How much of the stored text stands before a place in the shown one. */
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
 * Names are chosen by people. One with the sign that ends a token, or with a line break, would break
 * it or forge another, and one with a hashtag would choose the message's topic.
 */
export const writeMention = ({ id, name }: { id: string; name: string }): string =>
  `ºº${id}$${name.replaceAll("º", "").replace(/\s+/g, " ").replaceAll(" #", " ").trim() || id}ºº`

/** The text with the names that people go by now. `nameOf` knows those who are stored. */
export const renameMentions = (
  stored: string,
  nameOf: (id: string) => string | null | undefined,
): string =>
  stored.replace(USER_TOKENS, (token, id: string) => {
    const name = nameOf(id)
    return name ? writeMention({ id, name }) : token
  })

/** Ids of the users whom the text mentions, in order. */
export const getMentionsFromMessage = ({ value }: { value: string }): string[] | undefined => {
  const ids = Array.from(value.matchAll(USER_TOKENS), ([, id = ""]) => id)
  return ids.length ? ids : undefined
}

const USER_TOKENS = new RegExp(USER_MENTION_REGEXP, "gi")
const TOKENS = new RegExp(`${USER_MENTION_REGEXP.source}|${USER_PATIENT_REGEXP.source}`, "gi")
