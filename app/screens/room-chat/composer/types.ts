import type { Ref } from "react"
import type { Contact, MessageAttachment } from "@/data/protocol"
import type { StyleOverride } from "@/ui"
import type { Composition } from "./composition"

/** Lets the screen control the composer. */
export type ComposerHandle = {
  /** Focuses the field, which opens the keyboard. */
  focusKeyboard: () => void
}

export type BottomBarProps = {
  /** What the user is writing. Its functions start a reply or an edit. */
  composition: Composition
  /** In a direct room, the other person's contact in the address book. */
  contactDirectChat?: Pick<Contact, "id">
  /** The user can expand the composer to the whole screen. */
  canExpand?: boolean
  /** The composer fills its container. */
  isFullHeight?: boolean
  style?: StyleOverride
  hideVoiceRecord?: boolean
  /** Called after each message has been added to the list. */
  onSend?: () => void
  /** Called when the user cancels an edit. By default, the new text is deleted. */
  onCancelEdit?: () => void
  /** Called if the service has refused an edit. The new text is then a draft. */
  onRefusedEdit?: () => void
  /** Called when the message went to another topic, which the chat should show now. */
  onOpenTopic?: (topicId: string) => void
  /**
   * Called with the id of a message for which a topic is created. By default, `onOpenTopic` is called
   * when the topic exists. A screen that closes before that lets the chat do this.
   */
  onNewTopic?: (messageId: string) => void
  ref?: Ref<ComposerHandle>
}

/** The files of a message, which are not uploaded yet. */
export type ComposerAttachments = readonly MessageAttachment[]
