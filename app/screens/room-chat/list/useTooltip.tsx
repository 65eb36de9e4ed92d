import { Emoji, type MessageTooltip } from "@/chat-views"
import { ENABLE_MONETIZATION, MessageType, PaymentRule, RoomType } from "@/foundation"
import { SlideTooltip, Tooltip, type TooltipProps } from "@/ui"
import { ContextMenu, MENU_PLACE } from "./menu/ContextMenu"
import type { MessagesProps } from "./types"
import { useMenuActions } from "./useMenuActions"

/** What opens around the pressed message: its menu, or the choice of reactions. */
export const useTooltip = (props: MessagesProps): MessageTooltip<TooltipProps> | undefined => {
  const { room, topic, viewer, pressedMessage: message, canWriteMessage, canManageMessage } = props
  const runAction = useMenuActions(props)
  if (!message || !props.isActionsAvailable) return undefined

  const popup = { isOpen: true, onClose: () => props.onChangePressedMessage() }
  if (props.isEmojiVisible) {
    const content = (
      <Emoji onPress={({ char }) => props.onReactionPress({ message, reaction: char })} />
    )
    return { component: SlideTooltip, args: { ...popup, content } }
  }
  const content = (
    <ContextMenu
      {...{ topic, message, canWriteMessage, canManageMessage }}
      isAssistant={room.assistants.includes(viewer.id)}
      isDirect={room.type === RoomType.DIRECT}
      isPaidLike={
        ENABLE_MONETIZATION &&
        room.paidLikesOn &&
        message.creatorId !== viewer.id &&
        message.paymentRule !== PaymentRule.PAID &&
        message.type !== MessageType.SHOP_PRODUCT
      }
      isPinedMessage={Boolean(message.uuid) && topic.pinnedMessage === message.uuid}
      isRoomOwnerMessage={message.creatorId === room.creatorId}
      isSupportGroup={room.type === RoomType.SUPPORT}
      onClickAction={runAction}
      viewerId={viewer.id}
    />
  )
  return { component: Tooltip, args: { ...popup, content, offset: OFFSET, contentStyle: PLACE } }
}

const OFFSET = { top: 2, bottom: -6 }
const PLACE = { left: MENU_PLACE }
