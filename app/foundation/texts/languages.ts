/*
 * Maps language codes to functions that return the language's name in the current language.
 */
import { text } from "./text"

export const languages = {
  en: text("common.en", "English"),
  "zh-Hans": text("common.zh-Hans", "Chinese"),
  ru: text("common.ru", "Russian"),
  de: text("common.de", "German"),
  fi: text("common.fi", "Finnish"),
}
