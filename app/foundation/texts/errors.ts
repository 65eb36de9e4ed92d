/*
 * Builds the table of messages for rejected input and failed actions; each entry is a function
 * that looks up its text when it is called.
 */
import { text } from "./text"

/**
 * The limits come from the caller: `errors.tooSmall({ min: 3 })` gives "At least 3" in English.
 */
export const errors = {
  required: text("edit.edit-screen.required", "This is a required field"),
  notValid: text("error.notValid", "This value isn’t valid"),
  tooSmall: text("error.tooSmall", "At least {min}"),
  tooLarge: text("error.tooLarge", "At most {max}"),
  tooShort: text("error.tooShort", "Minimum length: {min}"),
  tooLong: text("error.tooLong", "Maximum length: {max}"),
  socialURL: text("error.socialURL", "Sorry! That isn’t a valid URL"),
  somethingWentWrong: text("general.error", "Something went wrong, please try later!"),
  topicAlreadyExists: text("error.topicAlreadyExists", "Topic already exists"),
}
