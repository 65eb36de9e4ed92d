export * from "./deviceLocales"
export * from "./pageLanguage"
