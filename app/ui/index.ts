// The comment in theme/useStyles.ts shows how to write a component.
export * from "./calendar"
export * from "./components"
export * from "./forms"
export * from "./icons"
export * from "./picker"
export {
  ParsedText,
  type ParsedTextProps,
  ShowMore,
  type ShowMoreProps,
  shortenText,
  type TextPressEvent,
  UtilityTextParser,
} from "./richText"
export {
  InvitationsList,
  LastMessage,
  type LastMessageProps,
  LiveUserRow,
  type LiveUserRowProps,
  ReactionsList,
  RenderedSeparator,
  RoomsList,
  TopicsList,
  UsersList,
  useMessageTime,
  useToday,
} from "./rows"
export * from "./settings"
export * from "./theme"
export * from "./unused"
export * from "./wizard"
