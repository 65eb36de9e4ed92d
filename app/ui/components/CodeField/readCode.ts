import { parseDigits } from "libphonenumber-js"

export const CODE_LENGTH = 4

/** Returns the code from typed, pasted or auto-filled text, which can be the whole SMS. */
export const readCode = (typed: string): string => {
  const text = typed.replace(/\p{Nd}/gu, parseDigits)
  return /\b\d{4}\b/.exec(text)?.[0] ?? text.replace(/\D/g, "").slice(0, CODE_LENGTH)
}
