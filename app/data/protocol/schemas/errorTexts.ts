import { setLocale } from "yup"
import { errors } from "@/foundation"

/**
 * The error texts of forms, in the language of the interface. A schema reads them when it is
 * created, so this file has to be loaded before all schemas.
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
