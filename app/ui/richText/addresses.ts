import { LinkifyIt } from "linkify-it"
import { EMAIL_REG_EXP, URI_PREFIX } from "@/foundation"

export type Found = { text: string; index: number }

/**
 * Finds web addresses, also without a scheme ("example.com"), and the client's own links. Other
 * schemes aren't links.
 */
export const findLinks = (text: string): Found[] =>
  (linkFinder.match(text.replace(UNSPACED_LINK, separate)) ?? []).map(({ raw, index }) => ({
    text: raw,
    index,
  }))

export const findEmails = (text: string): Found[] =>
  Array.from(text.matchAll(WORDS)).flatMap(({ 0: word, index }) => {
    if (!word.includes("@") || word.length > MAX_EMAIL_LENGTH) return []
    const address = word.replace(/^[^\p{L}\d_]+|[^\p{L}]+$/gu, "")
    if (!EMAIL_REG_EXP.test(address)) return []
    return [{ text: address, index: index + word.indexOf(address) }]
  })

/** The patterns exclude dates, prices and order numbers. */
export const findPhones = (text: string): Found[] =>
  Array.from(text.matchAll(PHONES), ({ 0: number, index }) => ({ text: number, index })).filter(
    ({ text: number }) => {
      const length = number.replace(/\D/g, "").length
      return length >= 7 && length <= 15
    },
  )

const linkFinder = new LinkifyIt({ fuzzyLink: true, fuzzyEmail: false })
  .add("ftp:", null)
  .add("mailto:", null)
  .add("//", null)
  .add(URI_PREFIX.slice(0, -"//".length), {
    validate: (text, position, self) => self.testSchemaAt(text, "http:", position),
  })

// Chinese and Japanese texts have no spaces around an address.
const UNSPACED_LETTER = String.raw`\p{Ideographic}\p{sc=Hiragana}\p{sc=Katakana}`
const UNSPACED_SIGN = String.raw`${UNSPACED_LETTER}\u3000-\u303F\uFF00-\uFFEF`
// A path may be Chinese too, but then it follows a slash that isn't the first one.
const UNSPACED_LINK = new RegExp(
  String.raw`[${UNSPACED_LETTER}](?=https?:|www\.)|(?<=[a-z\d]|\.[a-z]+/)[${UNSPACED_SIGN}]`,
  "giu",
)
const separate = (letter: string) => " ".repeat(letter.length)
const WORDS = new RegExp(String.raw`[^\s"(),:;<>[\\\]${UNSPACED_SIGN}]+`, "gu")

const MAX_EMAIL_LENGTH = 320

const PHONE_FORMS = [
  // "+49 151 234567"
  /(?:\+|00)[1-9][\d ()./-]{5,20}\d/,
  // With an area code: "0151/234567", "(030) 1234567"
  /\(?0[1-9]\d{1,4}\)?[ /-]?\d[\d /-]{2,12}\d/,
  // "04 12 34 56 78"
  /0\d(?:[ .]\d\d){4}/,
  // "415-555-2671"
  /\(?[2-9]\d\d\)?[ .-]\d{3}[ .-]\d{4}/,
]
const PHONES = new RegExp(
  String.raw`(?<![\p{L}\d.,:/+-]|\d )(?:${PHONE_FORMS.map((form) => form.source).join("|")})(?![\p{L}\d])`,
  "gu",
)
