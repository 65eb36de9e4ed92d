import type { Ref } from "react"
import type { Contact, Message, MessageAttachment } from "@/data/protocol"
import type { PaymentRule } from "@/foundation"
import type { StyleOverride } from "@/ui"

/** Lets the screen control the composer. */
export type ComposerHandle = {
  /** The current text, with mentions as tokens. Doesn't wait for the next render. */
  getInputValue: () => string
  /** Replaces the text. Mentions are tokens. */
  setInputValue: (text: string) => void
  /** Focuses the field, which opens the keyboard. */
  focusKeyboard: () => void
  /** Discards the text and the files, and with them the draft. */
  clear: () => void
}

export type BottomBarProps = {
  /** The message being edited. The field starts with its text. */
  editMessage?: Message
  /** The message being replied to. */
  replyMessage?: Message
  /** In a direct room, the other person's contact in the address book. */
  contactDirectChat?: Pick<Contact, "id">
  /** The user can expand the composer to the whole screen. */
  canExpand?: boolean
  /** The composer fills its container. */
  isFullHeight?: boolean
  style?: StyleOverride
  /** The price of the post, in `currency`. */
  viewCost?: number
  currency?: string
  paymentRule?: PaymentRule
  hideVoiceRecord?: boolean
  onChangeContent?: (hasContent: boolean) => void
  /** Called after each message has been added to the list. */
  onSend?: () => void
  /**
   * Called without a message when the reply was sent or cancelled. `isHideKeyboard` is false if the
   * user will probably continue typing. `isRestored` is set if the reply was begun earlier.
   */
  onReply?: (reply?: { message?: Message; isHideKeyboard?: boolean; isRestored?: boolean }) => void
  /**
   * Called without a message when the edit has ended, and with the message if the user has to continue
   * it, for example because the service refused it.
   */
  onEditMessage?: (edit?: { message?: Message }) => void
  /** Called when the user cancels the edit. By default, `onEditMessage` is called. */
  onCancelEdit?: () => void
  /** Called when the message went to another topic, which the chat should show now. */
  onOpenTopic?: (topicId: string) => void
  /**
   * Called with the id of a message for which a topic is created. By default, `onOpenTopic` is called
   * when the topic exists. A screen that closes before that lets the chat do this.
   */
  onNewTopic?: (messageId: string) => void
  ref?: Ref<ComposerHandle>
}

/** The chosen attachments: new files that are not uploaded yet, or those of the edited message. */
export type ComposerAttachments = readonly MessageAttachment[]
