import { View } from "react-native"
import { isForwarded } from "@/chat-views"
import { useGetMessage, useGetMessageStatistic, useGetRedEnvelope } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { MessageType, SCALE, SERVICE_TOPIC_IDS } from "@/foundation"
import { MenuPopupItem, type StyleBlocks, useStyles } from "@/ui"
import { useColumnWidth } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"
import { type ActionType, actions } from "./actions"

/** The menu of a message. `onClickAction` closes it and runs the chosen action. */
export const ContextMenu = ({ message, onClickAction }: ContextMenuProps) => {
  const chat = useChat()
  const [styles, themeValue] = useStyles([blocks])
  const maxWidth = useColumnWidth() - MENU_PLACE - MARGIN
  const { uuid, originalId, roomId, content } = message
  const { data: statistic } = useGetMessageStatistic({ uuid }, false)
  const { data: originalMessage } = useGetMessage({ id: originalId })
  const { data: redEnvelope } = useGetRedEnvelope({ id: content?.productId, roomId }, false)
  const isRedEnvelope = message.type === MessageType.SHOP_PRODUCT && redEnvelope !== undefined
  const situation = {
    ...chat,
    message,
    isRedEnvelope,
    isPaidFor: isRedEnvelope || Number(statistic?.paymentCount) > 0,
    isForward: !SERVICE_TOPIC_IDS.includes(chat.topic.id) && isForwarded(message, originalMessage),
  }
  const entries = actions(situation, String(themeValue("$primaryColor")))
  return (
    <View testID="menu_popup" style={[styles.menu, { maxWidth }]}>
      {entries.map(({ type, ...entry }) => (
        <MenuPopupItem key={type} {...entry} onPress={() => onClickAction({ type, message })} />
      ))}
    </View>
  )
}

type ContextMenuProps = {
  message: Message
  onClickAction: (event: ActionEvent) => void
}

export type ActionEvent = { type: ActionType; message: Message }

/**
 * Distance from the left edge of the message, so that the menu is aligned with the text of the message
 * and not with the author's picture.
 */
export const MENU_PLACE = 62
const MARGIN = 8

const blocks = {
  menu: {
    // Large text sizes need more space.
    minWidth: 120 + 80 * SCALE,
    borderRadius: 6,
    backgroundColor: "#fff",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
    overflow: "hidden",
  },
} satisfies StyleBlocks
