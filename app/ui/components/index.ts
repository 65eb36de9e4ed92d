export * from "./TranslatedText"
