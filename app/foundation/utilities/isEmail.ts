import { string } from "yup"

/** Checks addresses that users enter. The pattern that finds addresses in texts is stricter. */
export const isEmail = (text?: string | null): boolean =>
  string().email().required().isValidSync(text)
