import {
  HASHTAG_REG_EXP,
  SELECT_ALL_REGEXP,
  USER_MENTION_REGEXP,
  USER_PATIENT_REGEXP,
} from "@/foundation"
import { type Found, findEmails, findLinks, findPhones } from "./addresses"

/** A part of a text that is drawn in its own way. */
export type Mark = {
  kind: MarkKind
  text: string
  /** Of the person whom a mention or patient token names; `name` is the one it was written with. */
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
  /** What somebody searches for. */
  | "found"
  /** A text that is marked as a whole. */
  | "line"

export type MarkOptions = {
  searchValue?: string | null
  activeMessage?: boolean
  disableHashTag?: boolean
  disableUserMention?: boolean
  disableUserPatient?: boolean
}

/** The text in order, cut into marks and what lies between them. */
export const markText = (text: string, options: MarkOptions = {}): (string | Mark)[] =>
  findersFor(options).reduce<(string | Mark)[]>(
    (parts, [kind, find]) =>
      parts.flatMap((part) => (typeof part === "string" ? cut(part, kind, find(part)) : [part])),
    [text],
  )

/** Ids of the people whom the text mentions, each once. */
export const findMentionedIds = (text: string): string[] => [
  ...new Set(Array.from(text.matchAll(MENTIONS), ([, id = ""]) => id)),
]

/** From left to right. */
type Finder = (text: string) => (Found & Pick<Mark, "id" | "name">)[]

/** What one has found is no longer looked at by those after it. */
const findersFor = ({
  searchValue,
  activeMessage,
  disableHashTag,
  disableUserMention,
  disableUserPatient,
}: MarkOptions): [MarkKind, Finder][] => {
  const finders: [MarkKind, Finder | false][] = [
    ["mention", !disableUserMention && findTokens(MENTIONS)],
    ["link", findLinks],
    ["email", findEmails],
    ["patient", !disableUserPatient && findTokens(PATIENTS)],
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

const MENTIONS = new RegExp(USER_MENTION_REGEXP, "gi")
const PATIENTS = new RegExp(USER_PATIENT_REGEXP, "gi")
const HASHTAGS = new RegExp(HASHTAG_REG_EXP, "g")

const findTokens =
  (token: RegExp): Finder =>
  (text) =>
    Array.from(text.matchAll(token), ({ 0: found, 1: id, 2: name, index }) => ({
      text: found,
      id,
      name,
      index,
    }))

/** The blank before a hashtag is no part of it. */
const findHashtags: Finder = (text) =>
  Array.from(text.matchAll(HASHTAGS), ({ 0: found, 1: blank = "", index }) => ({
    text: found.slice(blank.length),
    index: index + blank.length,
  }))

const findLine: Finder = (text) => (SELECT_ALL_REGEXP.test(text) ? [{ text, index: 0 }] : [])

/** Literally, in any letter case. */
const findText = (searched: string): Finder => {
  const pattern = new RegExp(searched.replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&"), "giu")
  return (text) =>
    Array.from(text.matchAll(pattern), ({ 0: found, index }) => ({ text: found, index }))
}
