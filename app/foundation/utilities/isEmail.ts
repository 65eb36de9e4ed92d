import { string } from "yup"

/** The rule for addresses to write to; the pattern that finds addresses in texts is stricter. */
export const isEmail = (text?: string | null): boolean =>
  string().email().required().isValidSync(text)
