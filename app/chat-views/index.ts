export * from "./attachments"
export * from "./audio"
export type {
  CommentsPressEvent,
  MessagePaymentEvent,
  MessagePressEvent,
  MessageTooltip,
  VerticalListItemProps,
} from "./VerticalListItemProps"
export * from "./viewer"
