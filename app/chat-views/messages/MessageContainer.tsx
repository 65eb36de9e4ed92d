/*
 * Joins a message with the data around it, such as its author, topic, reactions, statistics and
 * product, and hands the result to VerticalListItem as props. A single live query,
 * describeMessage, does all the reads and returns undefined if the message can't be read, in which
 * case the row renders nothing. The row also puts a player ref in the map it shares with the list,
 * and binds the list's audio callback to its own message id.
 */
import { memo, useEffect, useMemo, useRef } from "react"
import { type Read, useLive } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { getVerificationStatus, MessageState, MessageType } from "@/foundation"
import type { Player } from "../audio"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { isForwarded } from "./isForwarded"
import { VerticalListItem } from "./VerticalListItem"

/** The row of a message. It renders again only when its own data changes. */
export const MessageContainer = memo((props: MessageContainerProps) => {
  const { messageId, isChannel, players, onFinishAudio, ...row } = props
  const playerRef = useListedPlayer(messageId, players)
  const described = useLive(describeMessage, messageId)
  const { message, originalMessage } = described ?? {}
  // Keyed on the message object, so the content is read once per object and keeps its identity
  // while other data of the row changes.
  const content = useMemo(() => message?.content, [message])
  const originalContent = useMemo(() => originalMessage?.content, [originalMessage])
  const finishAudio = useMemo(() => () => onFinishAudio(messageId), [onFinishAudio, messageId])
  // Comes after the hooks, because React needs the same hooks in the same order on each render.
  // That is why the lines above accept a missing message.
  if (!described) return null
  return (
    <VerticalListItem
      {...row}
      {...described}
      allowedToSeeViewsCounter={row.viewerId === described.message.creatorId || isChannel}
      content={content}
      onFinishAudio={finishAudio}
      originalMessageContent={originalContent}
      playerRef={playerRef}
    />
  )
})

const describeMessage = (read: Read, id: string) => {
  const message = read("getMessage", { id })
  if (!message) return undefined
  const { uuid, roomId, state, originalId } = message
  // What read has for the id comes first. The server is asked if that gives nothing, and then just
  // for an original in the same room.
  const original = originalId
    ? (read("getMessage", { id: originalId }) ?? fetchOriginal(read, message))
    : undefined
  const creator = read("getUser", { id: message.creatorId })
  const statistic = read("getMessageStatistic", { uuid })
  // False unless the message was moved, so the topic lookup falls back to the message's own topic.
  // A message moved from topic A to B shows the name of B, and one that is merely edited shows A.
  const newTopicId = state === MessageState.MOVED && message.content?.newTopicId
  // The message's own product wins. A reply or forward without one shows the product of its
  // original.
  const productId = productIdOf(message) ?? productIdOf(original)
  return {
    message,
    type: message.type ?? MessageType.TEXT,
    state,
    date: (message.created ?? message.modified).toISOString(),
    topicName: read("getTopic", { id: newTopicId || message.topicId })?.name ?? "",
    creatorName: creator?.visibleAs ?? "",
    creatorAvatar: creator?.avatar,
    isVerifiedCreator: getVerificationStatus(creator),
    reactions: read("getReactions", { messageUUID: uuid }) ?? NONE,
    commentsCount: read("getCommentsCountPerMessage", uuid)?.count ?? 0,
    product: productId ? read("getProduct", { id: productId, roomId }) : undefined,
    redEnvelope: productId ? read("getRedEnvelope", { id: productId, roomId }) : undefined,

    originalMessage: original,
    originalMessageType: original?.type,
    originalMessageCreatorName: original && read("getUser", { id: original.creatorId })?.visibleAs,
    isForward: isForwarded(message, original),

    views: statistic?.views ?? 0,
    donatedAmount: statistic?.donatedAmount,
    isDonated: statistic?.isDonated ?? false,
    myAmount: statistic?.myAmount ?? 0,
    myMbtcAmount: statistic?.myMbtcAmount ?? 0,
    paymentAmount: statistic?.paymentAmount ?? 0,
    paymentCount: statistic?.paymentCount ?? 0,
  }
}

/**
 * Callers can't pass what the row derives itself, since JoinedName takes those props out.
 */
export type MessageContainerProps = Omit<VerticalListItemProps, JoinedName> & {
  messageId: string
  isChannel: boolean
  /** The players of the mounted rows, by message id. */
  players: Map<string, Player>
  onFinishAudio: (messageId: string) => void
}

type JoinedName =
  | keyof NonNullable<ReturnType<typeof describeMessage>>
  | "allowedToSeeViewsCounter"
  | "content"
  | "onFinishAudio"
  | "originalMessageContent"
  | "playerRef"

/**
 * A new device doesn't have messages that were moved or deleted before. The viewer may not have access
 * to other rooms.
 */
const fetchOriginal = (read: Read, { roomId, content }: Message): Message | undefined => {
  // The content carries its own reference to the original, which serves as the query for the
  // server. Without it, undefined never equals the room id and nothing is fetched.
  const { original } = content ?? {}
  return original?.roomId === roomId ? read("getMessageFromServer", original) : undefined
}

/** Parses the content only if the message can have a product. */
const productIdOf = (message?: Message): string | undefined =>
  message?._content?.includes("productId") ? (message.content?.productId ?? undefined) : undefined

/** Lets the list play the voice message of this row. */
const useListedPlayer = (messageId: string, players: Map<string, Player>): Player => {
  // The map holds the ref and not the player, so the entry exists from mounting on, while its
  // current value is null until a player is set.
  const player: Player = useRef(null)
  useEffect(() => {
    players.set(messageId, player)
    // Removes the entry on unmount or when the row gets another message id, so the map holds
    // mounted rows.
    return () => void players.delete(messageId)
  }, [players, messageId])
  return player
}

/**
 * One shared array, so a message without reactions gets the same prop value each time instead of a
 * new array that looks like a change.
 */
const NONE: readonly never[] = []
