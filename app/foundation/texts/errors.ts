import { text } from "./text"

export const errors = {
  socialURL: text("error.socialURL", "Sorry! That isn’t a valid URL"),
  topicAlreadyExists: text("error.topicAlreadyExists", "Topic already exists"),
}
