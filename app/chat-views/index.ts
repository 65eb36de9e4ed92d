export * from "./appointments"
export * from "./attachments"
export * from "./audio"
export * from "./composers"
export * from "./emoji"
export { MessagesList } from "./MessagesList"
export {
  describeFailure,
  isForwarded,
  MessageContainer,
  type MessageContainerProps,
  nameMessage,
  PaymentButton,
  type PaymentButtonProps,
  RenderedMessageSeparator,
  SeparatorTypes,
} from "./messages"
export * from "./preview"
export * from "./unused"
export type {
  CommentsPressEvent,
  MessagePaymentEvent,
  MessagePressEvent,
  MessageTooltip,
  VerticalListItemProps,
} from "./VerticalListItemProps"
export * from "./viewer"
