import { PATIENT_MENTIONS, USER_MENTIONS } from "@/foundation"

type Text = string | null | undefined
/** The users or patients who can be mentioned, with their current names. */
type People<Person> = readonly (Person & { id: string | number })[] | null | undefined
type User = { name?: string | null }
type Patient = { firstName?: string | null; lastName?: string | null }

/**
 * Stored texts mention users with tokens such as "ºº12$Annaºº". The editor shows "@Anna" instead,
 * or "*Anna Lee" for a patient.
 */
export const UtilityTextParser = {
  /** Converts a stored text for the editor. */
  decode: <Value extends Text>(users: People<User>, patients: People<Patient>, value: Value) =>
    decodeName(patientTokens, patients, decodeName(userTokens, users, value)),

  /**
   * Converts the edited text `value` back for storage. `prevValue` is the previously stored text.
   * Its tokens are kept if their names are still in the text, even if they were moved.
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
  pattern: USER_MENTIONS,
  symbol: "@",
  nameOf: ({ name }) => name ?? "",
}

const patientTokens: TokenKind<Patient> = {
  pattern: PATIENT_MENTIONS,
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
  const names = [...new Set(tokens.map(({ shown }) => shown))]
  const findFree = searchFreePlaces(value)
  const places: Place[] = []
  for (const { token, shown } of tokens) {
    // If the text contains the token itself, keep it there. Otherwise look for the name, but not
    // inside longer names: "@Anna" doesn't mention Ann.
    const place = findFree(token) ?? findFree(shown, names)
    if (place) places.push({ ...place, token })
  }
  places.sort((one, other) => one.start - other.start)
  const parts = places.map(
    ({ start, token }, index) => value.slice(places[index - 1]?.end ?? 0, start) + token,
  )
  return parts.join("") + value.slice(places.at(-1)?.end ?? 0)
}

/** Unknown people are shown with the name in the token. */
const showToken = <Person>(
  { symbol, nameOf }: TokenKind<Person>,
  people: People<Person>,
  [, id, writtenName]: readonly string[],
): string => {
  const person = people?.find((candidate) => String(candidate.id) === id)
  return symbol + (nameOf(person ?? {}) || writtenName)
}

/** The position of a token in the edited text. */
type Place = { start: number; end: number; token: string }

/**
 * Returns a function that finds texts in `value`, each at a position that no earlier result covers.
 * This runs on every keystroke, for texts with hundreds of names, so a repeated search for the same
 * name continues where the last one ended.
 */
const searchFreePlaces = (value: string) => {
  const isTaken = new Uint8Array(value.length)
  const nextStarts = new Map<string, number>()
  /** Skips positions where `text` is only the beginning of one of the `names`. */
  return (text: string, names: readonly string[] = []): Omit<Place, "token"> | undefined => {
    const nextStart = nextStarts.get(text)
    if (nextStart === -1) return undefined
    const longer = names.filter((name) => name !== text && name.startsWith(text))
    let start = value.indexOf(text, nextStart)
    while (
      start !== -1 &&
      (isTaken.subarray(start, start + text.length).includes(1) ||
        longer.some((name) => value.startsWith(name, start)))
    ) {
      start = value.indexOf(text, start + 1)
    }
    nextStarts.set(text, start)
    if (start === -1) return undefined
    const end = start + text.length
    isTaken.fill(1, start, end)
    return { start, end }
  }
}
