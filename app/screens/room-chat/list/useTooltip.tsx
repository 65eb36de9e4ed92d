/*
 * Chooses the popup for the pressed message and returns it as a component with its arguments,
 * which the list context passes on. The pressed message and the emoji flag come from
 * `props.actions`, so this code keeps no state of its own.
 */
import { Emoji, type MessageTooltip } from "@/chat-views"
import { common, controls } from "@/foundation"
import { SlideTooltip, Tooltip, type TooltipProps } from "@/ui"
import { useChat } from "../ChatProvider"
import { ContextMenu, MENU_PLACE } from "./menu/ContextMenu"
import { useMenuActions } from "./menu/useMenuActions"
import type { MessagesProps } from "./types"

/** The popup at the pressed message: its menu or the reaction picker. */
export const useTooltip = (props: MessagesProps): MessageTooltip<TooltipProps> | undefined => {
  const { rights } = useChat()
  const { pressedMessage: message, isEmojiVisible, ...actions } = props.actions
  const runAction = useMenuActions(props)
  // This return must stay below the hooks, which have to run in the same order on each render.
  if (!message || !rights.isActionsAvailable) return undefined

  // `isOpen` is constant: the popup disappears when there is no pressed message and this hook
  // returns undefined. Closing therefore reports a change without a message.
  const popup = { isOpen: true, onClose: () => actions.onChangePressedMessage() }
  if (isEmojiVisible) {
    const content = (
      <Emoji onPress={({ char }) => actions.onToggleEmoji({ message, reaction: char })} />
    )
    return {
      component: SlideTooltip,
      args: { ...popup, content, accessibilityLabel: common.reactions() },
    }
  }
  const content = <ContextMenu message={message} onClickAction={runAction} />
  const accessibilityLabel = controls.more()
  return { component: Tooltip, args: { ...popup, offset: OFFSET, content, accessibilityLabel } }
}

const OFFSET = { left: MENU_PLACE, top: 2, bottom: -6 }
