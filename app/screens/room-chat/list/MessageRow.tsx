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

/** A message, below the line that begins its day or what is unread. */
export const renderMessage = ({ item, index, data, extraData }: RenderedRow<ListContext>) => (
  <>
    <RowSeparator {...extraData.chooseSeparator(item, data[index - 1])} />
    <MessageContainer {...describeRow(item, extraData)} />
  </>
)

/** What all rows have in common, and what tells them apart. */
export type ListContext = {
  row: CommonRowProps
  chooseSeparator: (message: Message, older?: Message) => Separator | undefined
  /** Ids of the messages that are marked, shaded, and open in a menu. */
  selectedId?: string
  activeId?: string
  pressedId?: string
  tooltip: VerticalListItemProps["tooltip"]
  multiSelectedIds: Readonly<Record<string, boolean>>
  commentedUuids: ReadonlySet<string>
  /** The room takes paid likes. */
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
  | "shouldRefetchCommentsCounter"
  | "tooltip"
>

const describeRow = (message: Message, context: ListContext): MessageContainerProps => {
  const { id, uuid, type, paymentRule } = message
  return {
    ...context.row,
    messageId: id,
    isActiveMessage: id === context.activeId,
    isSelectedMessage: id === context.selectedId,
    isMultiSelectedMessage: Boolean(context.multiSelectedIds[id]),
    isPaidLike:
      context.hasPaidLikes && paymentRule !== PaymentRule.PAID && type !== MessageType.SHOP_PRODUCT,
    searchValue: chooseHighlight(message, context),
    shouldRefetchCommentsCounter: Boolean(uuid && context.commentedUuids.has(uuid)),
    tooltip: id === context.pressedId ? context.tooltip : undefined,
  }
}

/** What to mark in the text: what was searched for, if the text has it. */
const chooseHighlight = (
  { id, content }: Pick<Message, "id" | "content">,
  { searchValue, fullSearchValue, selectedId }: Highlighted,
): string => {
  const sought = searchValue || (id === selectedId ? fullSearchValue : "")
  const isFound = sought && content?.message?.toLowerCase().includes(sought.toLowerCase())
  return isFound ? sought : ""
}

type Highlighted = Pick<ListContext, "searchValue" | "fullSearchValue" | "selectedId">

const RowSeparator = ({ day, unreadCount }: Separator) => {
  if (unreadCount) {
    return (
      <RenderedMessageSeparator
        showLine={false}
        text={common.unreadMessages(unreadCount)}
        type={SeparatorTypes.secondary}
      />
    )
  }
  return day === undefined ? null : <RenderedMessageSeparator date={day} />
}
