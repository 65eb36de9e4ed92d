// A component is written as the comment in theme/useStyles.ts shows.
export * from "./components"
export * from "./icons"
export {
  ParsedText,
  type ParsedTextProps,
  ShowMore,
  type ShowMoreProps,
  type TextPressEvent,
  UtilityTextParser,
} from "./richText"
export * from "./theme"
