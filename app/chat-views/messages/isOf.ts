import type { MessageType } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** Whether a message is of this type. A forwarded message has the type of its original. */
export const isOf = (
  kind: MessageType,
  {
    type,
    isForward,
    originalMessage,
  }: Pick<VerticalListItemProps, "type"> &
    Partial<Pick<VerticalListItemProps, "isForward" | "originalMessage">>,
): boolean => type === kind || (isForward === true && originalMessage?.type === kind)
