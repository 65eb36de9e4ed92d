import { HASHTAG_REG_EXP, PATIENT_MENTIONS, SELECT_ALL_REGEXP, USER_MENTIONS } from "@/foundation"
import { type Found, findEmails, findLinks, findPhones } from "./addresses"

/** A part of a text that is highlighted or can be pressed. */
export type Mark = {
  kind: MarkKind
  text: string
  /** The id of a mentioned user or patient. `name` is the name in the token. */
  id?: string
  name?: string
}

export type MarkKind =
  | "mention"
  | "patient"
  | "link"
  | "email"
  | "hashtag"
  | "phone"
  /** A search match. */
  | "found"
  /** The whole text is marked. */
  | "line"

export type MarkOptions = {
  searchValue?: string | null
  activeMessage?: boolean
  disableHashTag?: boolean
  disableUserMention?: boolean
  disableUserPatient?: boolean
}

/** Splits a text into marks and the plain text between them. */
export const markText = (text: string, options: MarkOptions = {}): (string | Mark)[] =>
  findersFor(options).reduce<(string | Mark)[]>(
    (parts, [kind, find]) =>
      parts.flatMap((part) => (typeof part === "string" ? cut(part, kind, find(part)) : [part])),
    [text],
  )

/** Returns the ids of the mentioned users, without duplicates. */
export const findMentionedIds = (text: string): string[] => [
  ...new Set(Array.from(text.matchAll(USER_MENTIONS), ([, id = ""]) => id)),
]

/** Returns the matches from left to right. */
type Finder = (text: string) => (Found & Pick<Mark, "id" | "name">)[]

/** The order matters: each finder only searches the text that earlier ones left unmarked. */
const findersFor = ({
  searchValue,
  activeMessage,
  disableHashTag,
  disableUserMention,
  disableUserPatient,
}: MarkOptions): [MarkKind, Finder][] => {
  const finders: [MarkKind, Finder | false][] = [
    ["mention", !disableUserMention && findTokens(USER_MENTIONS)],
    ["link", findLinks],
    ["email", findEmails],
    ["patient", !disableUserPatient && findTokens(PATIENT_MENTIONS)],
  ]
  if (searchValue) finders.push(["found", findText(searchValue)])
  else if (activeMessage) finders.push(["line", findLine])
  else finders.push(["hashtag", !disableHashTag && findHashtags], ["phone", findPhones])
  return finders.filter((entry): entry is [MarkKind, Finder] => entry[1] !== false)
}

const cut = (text: string, kind: MarkKind, found: ReturnType<Finder>): (string | Mark)[] => {
  let end = 0
  const parts = found.flatMap(({ index, ...mark }) => {
    const before = text.slice(end, index)
    end = index + mark.text.length
    return [before, { kind, ...mark }]
  })
  return [...parts, text.slice(end)].filter((part) => part !== "")
}

const HASHTAGS = new RegExp(HASHTAG_REG_EXP, "gu")

const findTokens =
  (token: RegExp): Finder =>
  (text) =>
    Array.from(text.matchAll(token), ({ 0: found, 1: id, 2: name, index }) => ({
      text: found,
      id,
      name,
      index,
    }))

/** The pattern includes the space before a hashtag, which isn't part of the mark. */
const findHashtags: Finder = (text) =>
  Array.from(text.matchAll(HASHTAGS), ({ 0: found, 1: blank = "", index }) => ({
    text: found.slice(blank.length),
    index: index + blank.length,
  }))

const findLine: Finder = (text) => (SELECT_ALL_REGEXP.test(text) ? [{ text, index: 0 }] : [])

/** Finds the exact text, ignoring case. */
const findText = (searched: string): Finder => {
  const pattern = new RegExp(searched.replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&"), "giu")
  return (text) =>
    Array.from(text.matchAll(pattern), ({ 0: found, index }) => ({ text: found, index }))
}
