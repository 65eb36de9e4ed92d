import type { Ref } from "react"
import type { Contact, Message, MessageAttachment } from "@/data/protocol"
import type { PaymentRule } from "@/foundation"
import type { StyleOverride } from "@/ui"

/** What the screen around the composer can do with it. */
export type ComposerHandle = {
  /** What the field holds, mentions as tokens; up to date at any moment. */
  getInputValue: () => string
  /** Puts another text into the field. It may hold the tokens of mentions. */
  setInputValue: (text: string) => void
  /** Gives the field the focus, which opens the keyboard. */
  focusKeyboard: () => void
}

export type BottomBarProps = {
  /** The message being edited. The field starts with its text. */
  editMessage?: Message
  /** The message being answered. */
  replyMessage?: Message
  /** Its text is the first one in the field. */
  draftMessage?: Message
  /**
   * Keep what is written as the room's draft while it is written, and bring that back when the
   * composer opens, with `onReply` for the message that it answers. Nobody else has to store or
   * restore it.
   */
  keepsDraft?: boolean
  /** In a direct room: the other person's entry in the address book. */
  contactDirectChat?: Pick<Contact, "id">
  /** The panel can be drawn up over the whole screen. */
  canExpand?: boolean
  /** The composer fills its container. */
  isFullHeight?: boolean
  style?: StyleOverride
  /** The price of what is written, in `currency`. */
  viewCost?: number
  currency?: string
  paymentRule?: PaymentRule
  hideVoiceRecord?: boolean
  onChangeContent?: (hasContent: boolean) => void
  /** Called at each send: the message stands in the list by then. */
  onSend?: () => void
  /**
   * Without a message, the answer has ended: it was sent or given up. `isHideKeyboard` is false
   * where the viewer is likely to go on writing.
   */
  onReply?: (reply?: { message?: Message; isHideKeyboard?: boolean }) => void
  /** Without a message, the edit has ended. With one, it has to go on: the service refused it. */
  onEditMessage?: (edit?: { message?: Message }) => void
  ref?: Ref<ComposerHandle>
}

/** What is chosen to go with the message: not uploaded yet, or part of the edited one. */
export type ComposerAttachments = readonly MessageAttachment[]
