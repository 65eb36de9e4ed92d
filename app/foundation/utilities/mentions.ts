import { PATIENT_MENTIONS, USER_MENTIONS } from "../constants/patterns"

/** Replaces the mentions of users by "@Ann Lee". */
export const decodeUserMentionsWithFallback = (text: string): string =>
  text.replace(USER_MENTIONS, (_, _id, name) => `@${name}`)

/** Replaces the mentions of patients by "*Ann Lee". */
export const decodePatientMentionsWithFallback = (text: string): string =>
  text.replace(PATIENT_MENTIONS, (_, _id, name) => `*${name}`)

/** Creates the mention of a patient. */
export const getFullNamePatient = (patient: {
  id: string | number
  firstName?: string | null
  lastName?: string | null
}): string => `º_º${patient.id}$${patient.firstName ?? ""} ${patient.lastName ?? ""}º_º`

/**
 * Inserts a chosen suggestion into the composer's text. It replaces the word before the cursor,
 * which is at the end of the selection. All other text stays. No screen uses this.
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
