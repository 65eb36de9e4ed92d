import type { Ref } from "react"
import type { Message } from "@/data/protocol"
import type { Banner } from "@/ui"
import type { useMessagesMultiSelect } from "@/ui/hooks"
import type { useActiveMessage } from "../actions/useActiveMessage"
import type { usePayment } from "../actions/usePayment"
import type { HistoryListHandle } from "./HistoryList"

/** Lets the screen scroll the list. */
export type MessagesHandle = Pick<HistoryListHandle, "showNewest">

/** The screen sets a `key`, so that each topic gets a new list. */
export type MessagesProps = {
  /** The history of the topic, newest first. */
  messages: readonly Message[]
  /** Messages are still being fetched, so some may be missing. */
  isLoading?: boolean

  /** Uuid of the message to scroll to and highlight. */
  messageUuidToScrollTo?: string
  /** If set, the list shows the messages that contain this text instead of the history. */
  searchValue?: string
  /** Highlighted in the message at `messageUuidToScrollTo`. */
  fullSearchValue?: string

  actions: ReturnType<typeof useActiveMessage>
  selection: ReturnType<typeof useMessagesMultiSelect>
  payment: Pick<ReturnType<typeof usePayment>, "open" | "buy">
  onShowTipMessage: (banner: Banner) => void

  ref?: Ref<MessagesHandle>
}

export type ActionsMultiSelectProps = {
  /** In the order in which they were selected. */
  selectedMessageIds: readonly string[]
  /** The bar covers the composer instead of taking space of its own. */
  isAbsolutePosition?: boolean
  onShowTipMessage: (banner: Banner) => void
  onHideMultiSelect: () => void
  onDeselect: (ids: readonly string[]) => void
}
