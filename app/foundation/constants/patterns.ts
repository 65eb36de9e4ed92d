import { LETTERS } from "./letters"

/** "ºº17$Ann Leeºº": a user's id and visible name. */
export const USER_MENTION_REGEXP = /\u00BA{2}(\d+)\$(.+?)\u00BA{2}/
/** The beginning of a mention, to find the ids of all mentioned users. No screen uses this. */
export const USER_ID_IN_MENTION_REGEX = /\u00BA{2}(\d+)\$/gi
/** "º_º17$Ann Leeº_º": a patient's id and name. */
export const USER_PATIENT_REGEXP = /\u00BA_\u00BA(\d+)\$(.+?)\u00BA_\u00BA/
/** No screen uses this. */
export const PATIENT_ID_REGEXP = /\u00BA_\u00BA(\d+)\$/

// All mentions in a text, for `matchAll` and `replace`.
export const USER_MENTIONS = new RegExp(USER_MENTION_REGEXP, "g")
export const PATIENT_MENTIONS = new RegExp(USER_PATIENT_REGEXP, "g")
export const MENTIONS = new RegExp(`${USER_MENTIONS.source}|${PATIENT_MENTIONS.source}`, "g")

export const LINK_DETECTION_REGEX = /(https?:\/\/[^\s]+)/
export const SELECT_ALL_REGEXP = /^.+$/

/**
 * Matches a text that consists of one e-mail address. No character may match in two ways inside a
 * repetition: some forty of them would block the client for hours. So the group for the domain's
 * labels, which may contain dots, isn't repeated, and a single class matches everything between
 * quotation marks.
 */
export const EMAIL_REG_EXP =
  // biome-ignore lint/suspicious/noControlCharactersInRegex: a quoted local part may hold them.
  /^((([a-z]|\d|[!#$%&'*+\-/=?^_`{|}~]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])+(\.([a-z]|\d|[!#$%&'*+\-/=?^_`{|}~]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])+)*)|((\x22)((((\x20|\x09)*(\x0d\x0a))?(\x20|\x09)+)?([\x01-\x08\x0b\x0c\x0e-\x1f\x21\x23-\x5b\x5d-\x7f\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF]|(\\([\x01-\x09\x0b\x0c\x0d-\x7f]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF]))))*(((\x20|\x09)*(\x0d\x0a))?(\x20|\x09)+)?(\x22)))@((([a-z]|\d|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])|(([a-z]|\d|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])([a-z]|\d|-|\.|_|~|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])*([a-z]|\d|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])))\.)(([a-z]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])|(([a-z]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])([a-z]|\d|-|\.|_|~|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])*([a-z]|[\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF])))$/i

/** A letter of a hashtag with its accents or vowel signs, and the joiners between some letters. */
const LETTER = `[0-9\\-_${LETTERS}][\\p{M}\\u200c\\u200d]*`
/** A full stop only belongs to a hashtag if the word goes on after it. */
const WORD_PART = `\\.*${LETTER}`
/** Also matches the white space before the "#". */
export const HASHTAG_REG_EXP = new RegExp(`(^|\\s)(#(?:${WORD_PART})+)`, "u")
/** Matches a text that would lengthen a hashtag in front of it. */
export const HASHTAG_END_REG_EXP = new RegExp(`^(?:${WORD_PART}|[\\p{M}\\u200c\\u200d])`, "u")
/**
 * Names of users are marked as mentions, so only the hashtags are left to find.
 * No screen uses this.
 */
export const AT_REG_EXP = HASHTAG_REG_EXP

/** Characters that are removed from a typed topic name. */
export const SPECIAL_CHARS = /[\s!"#$%&'()*+,./:;<=>?@[\\\]^`{|}~]/g

/** The kinds of text that can be pressed in a message. */
export const TextType = {
  URL: "URL",
  PHONE: "PHONE",
  EMAIL: "EMAIL",
  HASH: "HASH",
  AT: "AT",
} as const
export type TextType = (typeof TextType)[keyof typeof TextType]
