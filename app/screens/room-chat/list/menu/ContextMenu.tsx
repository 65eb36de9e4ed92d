import { View } from "react-native"
import { useGetMessage, useGetMessageStatistic, useGetRedEnvelope } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import {
  isPayPost,
  MessageState,
  MessageType,
  SCALE,
  SERVICE_TOPIC_IDS,
  shouldUpdateObject,
  testProps,
} from "@/foundation"
import { MenuPopupItem, type StyleBlocks, useStyles } from "@/ui"
import type { ListTopic } from "../types"
import { type ActionType, actions, type MessageFlags } from "./actions"

/** What the viewer can do with a message. Whoever shows the menu closes it, then does it. */
export const ContextMenu = ({ message, onClickAction, ...context }: ContextMenuProps) => {
  const [styles, themeValue] = useStyles([blocks])
  const { uuid, originalId, roomId, content } = message ?? {}
  const { data: statistic } = useGetMessageStatistic({ uuid }, false)
  const { data: originalMessage } = useGetMessage({ id: originalId }, hasNewContent)
  const { data: redEnvelope } = useGetRedEnvelope({ id: content?.productId, roomId }, false)
  if (!message) return null

  const read = {
    originalMessage,
    hasPayment: Number(statistic?.paymentCount) > 0,
    hasRedEnvelope: redEnvelope !== undefined,
  }
  const flags = flagsOf(message, context, read)
  const entries = actions({ ...flags, color: String(themeValue("$primaryColor")) })
  const { isForward } = flags
  return (
    <View {...testProps("menu_popup")} style={styles.menu}>
      {entries.map(({ type, ...entry }) => (
        <MenuPopupItem
          key={type}
          {...entry}
          onPress={() => onClickAction({ isForward, originalMessage, type, message })}
        />
      ))}
    </View>
  )
}

export type ContextMenuProps = ViewerContext & {
  message?: Message
  onClickAction: (event: ActionEvent) => void
}

export type ActionEvent = {
  type: ActionType
  message: Message
  isForward: boolean
  originalMessage?: Message
}

/** The flags that the message itself doesn't tell. */
type ViewerContext = Pick<
  MessageFlags,
  | "canManageMessage"
  | "canWriteMessage"
  | "isAssistant"
  | "isDirect"
  | "isPaidLike"
  | "isPinedMessage"
  | "isRoomOwnerMessage"
  | "isSupportGroup"
> & { topic: ListTopic; viewerId: string }

type ReadValues = { originalMessage?: Message; hasPayment: boolean; hasRedEnvelope: boolean }

export const flagsOf = (
  message: Message,
  { topic, viewerId, ...context }: ViewerContext,
  { originalMessage, hasPayment, hasRedEnvelope }: ReadValues,
): MessageFlags => {
  const { type, state, isComment } = message
  const isServiceTopic = SERVICE_TOPIC_IDS.includes(topic.id)
  const isProduct = type === MessageType.SHOP_PRODUCT
  return {
    ...context,
    hasPayment,
    isProduct,
    isComment,
    isRedEnvelope: isProduct && hasRedEnvelope,
    isForward:
      !isServiceTopic &&
      originalMessage !== undefined &&
      originalMessage.topicId !== message.topicId,
    isMyMessage: message.creatorId === viewerId,
    isCommentDeactivated: !message.commentsEnabled,
    isLockTopic: Boolean(topic.isLocked),
    hasText: Boolean(message.content?.message),
    isVoiceMessage: type === MessageType.VOICE,
    isPaidMessage: isPayPost(message.paymentRule),
    isNotSentMessage: state === MessageState.SENDING || state === MessageState.FAILED,
    couldPinMessage: context.canManageMessage && !isServiceTopic && !isComment,
  }
}

const hasNewContent = shouldUpdateObject(["_content", "state"])

const blocks = {
  menu: {
    width: 120 + 80 * SCALE,
    maxWidth: "100%",
    borderRadius: 6,
    backgroundColor: "#fff",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
    overflow: "hidden",
  },
} satisfies StyleBlocks
