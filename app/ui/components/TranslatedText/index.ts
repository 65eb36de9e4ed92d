export { TranslatedText } from "./TranslatedText"
