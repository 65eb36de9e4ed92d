import type { Ref } from "react"
import type { useMessagesMultiSelect } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import type { IconProps, TypeTipMessage } from "@/ui"
import type { useMessageMenuActions } from "../actions/useMessageMenuActions"
import type { usePayment } from "../actions/usePayment"

/**
 * What the screen around the list can do with it. Both count from the newest message, as
 * `messages` does.
 */
export type MessagesHandle = {
  /** Brings a message to the middle of the list; 0 is the newest. */
  scrollToIndex: (place: { index: number; animated?: boolean }) => void
  /** Offset 0 is the end of the list, where the newest message stands. */
  scrollToOffset: (place: { offset: number; animated?: boolean }) => void
}

/** The screen mounts a new list, by its key, for each room and topic. */
export type MessagesProps = {
  /** The history of the topic, newest first. */
  messages: readonly Message[]
  /** The service is still being asked: some of them may be missing. */
  isLoading?: boolean
  /** Of the messages that have comments. */
  messagesUuidsWithComments: readonly string[]

  /** Uuid of the message to show and mark. */
  messageUuidToScrollTo?: string
  /** The messages that contain it are shown in place of the history. */
  searchValue?: string
  /** What the message at `messageUuidToScrollTo` was found by. */
  fullSearchValue?: string

  actions: ReturnType<typeof useMessageMenuActions>
  selection: ReturnType<typeof useMessagesMultiSelect>
  payment: Pick<ReturnType<typeof usePayment>, "open" | "buy">
  onShowTipMessage: (tip: TipOfList) => void

  ref?: Ref<MessagesHandle>
}

export type ActionsMultiSelectProps = {
  /** In the order in which they were selected. */
  selectedMessageIds: readonly string[]
  /** Lies over the composer, and takes no place of its own. */
  isAbsolutePosition?: boolean
  onShowTipMessage: (tip: TipOfList) => void
  onHideMultiSelect: () => void
}

/** The banner of the screen. */
export type TipOfList = { message: string; type?: TypeTipMessage; iconName?: IconProps["name"] }
