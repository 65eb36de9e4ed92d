import { USER_MENTION_REGEXP, USER_PATIENT_REGEXP } from "../constants/patterns"

const USER_MENTIONS = new RegExp(USER_MENTION_REGEXP, "gi")
const PATIENT_MENTIONS = new RegExp(USER_PATIENT_REGEXP, "gi")

/** "@Ann Lee" for each user mentioned. */
export const decodeUserMentionsWithFallback = (text: string): string =>
  text.replace(USER_MENTIONS, (_, _id, name) => `@${name}`)

/** "*Ann Lee" for each patient mentioned. */
export const decodePatientMentionsWithFallback = (text: string): string =>
  text.replace(PATIENT_MENTIONS, (_, _id, name) => `*${name}`)

/** Mentions a patient. */
export const getFullNamePatient = (patient: {
  id: string | number
  firstName?: string | null
  lastName?: string | null
}): string => `º_º${patient.id}$${patient.firstName ?? ""} ${patient.lastName ?? ""}º_º`

/**
 * The composer's text after a suggestion was chosen: it takes the place of the word before the
 * cursor, which is where the selection ends. Everything else that was written stays.
 */
export const getMessageWithSuggestAutocompleteValue = (
  suggestion: string,
  text: string,
  selection: { current?: { end: number } | null },
): string => {
  const cursor = selection.current?.end ?? text.length
  const upToWord = /^.*\s/s.exec(text.slice(0, cursor))?.[0] ?? ""
  return `${upToWord}${suggestion} ${text.slice(cursor)}`
}
