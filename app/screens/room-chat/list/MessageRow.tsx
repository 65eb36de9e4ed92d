import {
  MessageContainer,
  type MessageContainerProps,
  RenderedMessageSeparator,
  SeparatorTypes,
  type VerticalListItemProps,
} from "@/chat-views"
import type { Message } from "@/data/protocol"
import { common, MessageType, PaymentRule } from "@/foundation"
import type { RenderedRow } from "./HistoryList"
import type { Separator } from "./separators"

/** A message, with a separator above it if a new day or the unread messages begin there. */
export const renderMessage = ({ message, older, shared }: RenderedRow<ListContext>) => (
  <>
    <RowSeparator {...shared.chooseSeparator(message, older)} />
    <MessageContainer {...describeRow(message, shared)} />
  </>
)

/** The values from which the props of all rows are derived. */
export type ListContext = {
  row: CommonRowProps
  chooseSeparator: (message: Message, older?: Message) => Separator
  /** Id of the message that the list has scrolled to. It is highlighted for a moment. */
  selectedId?: string
  /** Id of the message that is being edited or replied to. */
  activeId?: string
  /** Id of the message whose menu is open. */
  pressedId?: string
  tooltip: VerticalListItemProps["tooltip"]
  multiSelectedIds: Readonly<Record<string, boolean>>
  hasPaidLikes: boolean
  searchValue: string
  fullSearchValue: string
}

type CommonRowProps = Omit<MessageContainerProps, keyof OwnRowProps>

type OwnRowProps = Pick<
  MessageContainerProps,
  | "isActiveMessage"
  | "isMultiSelectedMessage"
  | "isPaidLike"
  | "isSelectedMessage"
  | "messageId"
  | "searchValue"
  | "tooltip"
>

const describeRow = (message: Message, context: ListContext): MessageContainerProps => {
  const { id, type, paymentRule } = message
  return {
    ...context.row,
    messageId: id,
    isActiveMessage: id === context.activeId,
    isSelectedMessage: id === context.selectedId,
    isMultiSelectedMessage: Boolean(context.multiSelectedIds[id]),
    isPaidLike:
      context.hasPaidLikes && paymentRule !== PaymentRule.PAID && type !== MessageType.SHOP_PRODUCT,
    searchValue: chooseHighlight(message, context),
    tooltip: id === context.pressedId ? context.tooltip : undefined,
  }
}

/** Returns the search text to highlight in the message, or "" if the message doesn't contain it. */
const chooseHighlight = (
  message: Pick<Message, "id" | "content">,
  { searchValue, fullSearchValue, selectedId }: Highlighted,
): string => {
  const sought = searchValue || (message.id === selectedId ? fullSearchValue : "")
  const isFound = sought && message.content?.message?.toLowerCase().includes(sought.toLowerCase())
  return isFound ? sought : ""
}

type Highlighted = Pick<ListContext, "searchValue" | "fullSearchValue" | "selectedId">

const RowSeparator = ({ day, unreadCount }: Separator) => (
  <>
    {day !== undefined && <RenderedMessageSeparator date={day} />}
    {unreadCount !== undefined && (
      <RenderedMessageSeparator
        text={common.unreadMessages(unreadCount)}
        showLine={false}
        type={SeparatorTypes.secondary}
      />
    )}
  </>
)
