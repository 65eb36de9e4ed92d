import { memo, type RefObject, useEffect, useMemo, useRef } from "react"
import {
  useGetCommentsCount,
  useGetMessage,
  useGetMessageStatistic,
  useGetProduct,
  useGetReactions,
  useGetRedEnvelope,
  useGetTopic,
  useGetUser,
} from "@/data/hooks"
import type { Message, Topic } from "@/data/protocol"
import { getVerificationStatus, MessageState, MessageType, shouldUpdateObject } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { VerticalListItem } from "./VerticalListItem"

/**
 * The row of a message. It queries all data of the row, and renders again only when some of it
 * changes.
 */
export const MessageContainer = memo((props: MessageContainerProps) => {
  const { messageId, isChannel, shouldRefetchCommentsCounter, players, onFinishAudio, ...row } =
    props
  const playerRef = usePlayer(messageId, players)

  const { data: message } = useGetMessage({ id: messageId }, hasNewMessage)
  const { uuid, roomId, creatorId, originalId, state } = message ?? {}
  const content = useMemo(() => message?.content, [message])
  const { data: original } = useGetMessage({ id: originalId }, hasNewOriginal)
  const originalContent = useMemo(() => original?.content, [original])

  const { data: statistic } = useGetMessageStatistic({ uuid })
  const { data: comments } = useGetCommentsCount({ uuid, shouldRefetchCommentsCounter })
  const topicId = (state === MessageState.MOVED && content?.newTopicId) || message?.topicId
  const { data: topic } = useGetTopic({ id: topicId }, hasNewTopicName)
  const { data: creator } = useGetUser({ id: creatorId })
  const { data: originalCreator } = useGetUser({ id: original?.creatorId })
  const { data: reactions = NONE } = useGetReactions({ messageUUID: uuid })
  const productId = content?.productId ?? originalContent?.productId
  const { data: product } = useGetProduct({ id: productId, roomId })
  const { data: redEnvelope } = useGetRedEnvelope({ id: productId, roomId })

  const finishAudio = useMemo(() => () => onFinishAudio(messageId), [onFinishAudio, messageId])
  if (!message) return null
  return (
    <VerticalListItem
      {...row}
      allowedToSeeViewsCounter={row.viewerId === creatorId || isChannel}
      commentsCount={comments?.count ?? 0}
      content={content}
      creatorAvatar={creator?.avatar}
      creatorName={creator?.visibleAs ?? ""}
      date={(message.created ?? message.modified).toISOString()}
      donatedAmount={statistic?.donatedAmount}
      isDonated={statistic?.isDonated ?? false}
      isForward={isForwarded(message, original)}
      isVerifiedCreator={getVerificationStatus(creator) ?? undefined}
      message={message}
      myAmount={statistic?.myAmount ?? 0}
      myMbtcAmount={statistic?.myMbtcAmount ?? 0}
      onFinishAudio={finishAudio}
      originalMessage={original}
      originalMessageContent={originalContent}
      originalMessageCreatorName={originalCreator?.visibleAs}
      originalMessageType={original?.type}
      paymentAmount={statistic?.paymentAmount ?? 0}
      paymentCount={statistic?.paymentCount ?? 0}
      playerRef={playerRef}
      product={product}
      reactions={reactions}
      redEnvelope={redEnvelope}
      state={state}
      topicName={topic?.name ?? ""}
      type={message.type ?? MessageType.TEXT}
      views={statistic?.views ?? 0}
    />
  )
})

export type MessageContainerProps = Omit<VerticalListItemProps, JoinedName> & {
  messageId: string
  isChannel: boolean
  /** A change reloads the number of comments. */
  shouldRefetchCommentsCounter: boolean
  /** The players of the mounted rows, by message id. */
  players: Map<string, Player>
  onFinishAudio: (messageId: string) => void
}

/** Set while the row shows a voice message. */
export type Player = RefObject<{ onPlayPause: () => void } | null>

type JoinedName =
  | "allowedToSeeViewsCounter"
  | "commentsCount"
  | "content"
  | "creatorAvatar"
  | "creatorName"
  | "date"
  | "donatedAmount"
  | "isDonated"
  | "isForward"
  | "isVerifiedCreator"
  | "message"
  | "myAmount"
  | "myMbtcAmount"
  | "onFinishAudio"
  | "originalMessage"
  | "originalMessageContent"
  | "originalMessageCreatorName"
  | "originalMessageType"
  | "paymentAmount"
  | "paymentCount"
  | "playerRef"
  | "product"
  | "reactions"
  | "redEnvelope"
  | "state"
  | "topicName"
  | "type"
  | "views"

/** The original of a forwarded message is in another topic. In the same topic, it is quoted. */
const isForwarded = (message: Message, original?: Message): boolean =>
  original !== undefined &&
  original.type !== MessageType.SHOP_PRODUCT &&
  original.topicId !== message.topicId

const usePlayer = (messageId: string, players: Map<string, Player>): Player => {
  const player: Player = useRef(null)
  useEffect(() => {
    players.set(messageId, player)
    return () => void players.delete(messageId)
  }, [players, messageId])
  return player
}

const NONE: readonly never[] = []

const hasNewMessage = shouldUpdateObject<Message>([
  "state",
  "_content",
  "modified",
  "roomId",
  "topicId",
  "commentsEnabled",
  "mentions",
])
const hasNewOriginal = shouldUpdateObject<Message>(["_content", "state"])
const hasNewTopicName = shouldUpdateObject<Topic>(["name"])
