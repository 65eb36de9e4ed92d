import { parseDigits } from "libphonenumber-js"

export const CODE_LENGTH = 4

/** The code in what was typed, pasted or filled in, which may be the whole message that brought it. */
export const readCode = (typed: string): string => {
  const text = typed.replace(/\p{Nd}/gu, parseDigits)
  return /\b\d{4}\b/.exec(text)?.[0] ?? text.replace(/\D/g, "").slice(0, CODE_LENGTH)
}
