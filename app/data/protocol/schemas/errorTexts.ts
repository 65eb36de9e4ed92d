import { setLocale } from "yup"
import { errors } from "@/foundation"

/**
 * What forms show for values that a schema refuses, in the language of the interface. Schemas take
 * these texts when they are created, so this file is loaded before any of them.
 */
setLocale({
  mixed: {
    default: errors.notValid,
    required: errors.required,
    defined: errors.required,
    notNull: errors.required,
    notType: errors.notValid,
    oneOf: errors.notValid,
  },
  string: {
    min: errors.tooShort,
    max: errors.tooLong,
    matches: errors.notValid,
    email: errors.notValid,
    url: errors.notValid,
  },
  number: { min: errors.tooSmall, max: errors.tooLarge },
})
