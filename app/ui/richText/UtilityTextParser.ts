import { USER_MENTION_REGEXP, USER_PATIENT_REGEXP } from "@/foundation"

type Text = string | null | undefined
/** Who may be named, with their present names. */
type People<Person> = readonly (Person & { id: string | number })[] | null | undefined
type User = { name?: string | null }
type Patient = { firstName?: string | null; lastName?: string | null }

/**
 * A stored text names people by tokens, "ºº12$Annaºº". Who edits it sees "@Anna" instead, and
 * "*Anna Lee" for a patient.
 */
export const UtilityTextParser = {
  /** What the editor shows. */
  decode: <Value extends Text>(users: People<User>, patients: People<Patient>, value: Value) =>
    decodeName(patientTokens, patients, decodeName(userTokens, users, value)),

  /**
   * What to store once the shown text has become `value`; `prevValue` is what was stored before. A
   * token stays as long as the text still holds its name, wherever that was moved.
   */
  encode: <Value extends Text>(
    users: People<User>,
    patients: People<Patient>,
    prevValue: Text,
    value: Value,
  ) =>
    encodeName(patientTokens, patients, prevValue, encodeName(userTokens, users, prevValue, value)),
}

type TokenKind<Person> = {
  /** Captures the id and the name. */
  pattern: RegExp
  symbol: string
  nameOf: (person: Partial<Person>) => string
}

const userTokens: TokenKind<User> = {
  pattern: new RegExp(USER_MENTION_REGEXP, "gi"),
  symbol: "@",
  nameOf: ({ name }) => name ?? "",
}

const patientTokens: TokenKind<Patient> = {
  pattern: new RegExp(USER_PATIENT_REGEXP, "gi"),
  symbol: "*",
  nameOf: ({ firstName, lastName }) => `${firstName ?? ""} ${lastName ?? ""}`,
}

const decodeName = <Person, Value extends Text>(
  kind: TokenKind<Person>,
  people: People<Person>,
  value: Value,
): Value | string =>
  value ? value.replace(kind.pattern, (...token) => showToken(kind, people, token)) : value

const encodeName = <Person, Value extends Text>(
  kind: TokenKind<Person>,
  people: People<Person>,
  prevValue: Text,
  value: Value,
): Value | string => {
  if (!prevValue || !value) return value
  const tokens = Array.from(prevValue.matchAll(kind.pattern), (token) => ({
    token: token[0],
    shown: showToken(kind, people, token),
  }))
  const places: Place[] = []
  for (const { token, shown } of tokens) {
    // A text that holds the token itself keeps it, and gets no second one.
    const kept = findFree(value, token, places, [])
    if (kept !== -1) {
      places.push({ start: kept, end: kept + token.length, token })
      continue
    }
    // "@Ann" is no mention of Ann where it begins the "@Anna" of somebody else.
    const longer = tokens.map((other) => other.shown).filter((other) => isLonger(other, shown))
    const start = findFree(value, shown, places, longer)
    if (start !== -1) places.push({ start, end: start + shown.length, token })
  }
  return places
    .sort((one, other) => other.start - one.start)
    .reduce<string>(
      (text, { start, end, token }) => text.slice(0, start) + token + text.slice(end),
      value,
    )
}

/** Whom nobody knows is shown by the name that the token was written with. */
const showToken = <Person>(
  { symbol, nameOf }: TokenKind<Person>,
  people: People<Person>,
  [, id, writtenName]: readonly string[],
): string => {
  const person = people?.find((candidate) => String(candidate.id) === id)
  return symbol + (nameOf(person ?? {}) || writtenName)
}

/** Where a token goes in the edited text. */
type Place = { start: number; end: number; token: string }

const isLonger = (other: string, text: string) => other !== text && other.startsWith(text)

const findFree = (
  text: string,
  shown: string,
  taken: readonly Place[],
  longer: readonly string[],
): number => {
  let start = text.indexOf(shown)
  while (
    start !== -1 &&
    (taken.some((place) => start < place.end && place.start < start + shown.length) ||
      longer.some((other) => text.startsWith(other, start)))
  ) {
    start = text.indexOf(shown, start + 1)
  }
  return start
}
