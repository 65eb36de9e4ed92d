import { text } from "./text"

export const errors = {
  socialURL: text("error.socialURL", "Sorry! That isn’t a valid URL"),
  somethingWentWrong: text("general.error", "Something went wrong, please try later!"),
  topicAlreadyExists: text("error.topicAlreadyExists", "Topic already exists"),
}
