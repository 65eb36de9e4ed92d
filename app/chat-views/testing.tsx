/*
 * Renders a list row for one message id by reading the message and then the records that it points
 * to. Ids found in one record feed the next hook: the message gives the original, and the original
 * gives its creator. Until a record is known, the hooks after it run with undefined ids. The
 * results are joined with fixed props for a paid group, and what the test passes replaces any of
 * them.
 */
import { memo, useMemo } from "react"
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
import type { Message } from "@/data/protocol"
import type { Api } from "@/data/services"
import { MessageType, PaymentRule, RoomType, shouldUpdateObject } from "@/foundation"
import { MessagesList } from "./MessagesList"
import type { VerticalListItemProps } from "./VerticalListItemProps"

type Given = Partial<VerticalListItemProps>

/** For tests: the row of a message, joined from live records as in a room. */
export const MessageRow = memo(({ id, ...given }: Given & { id: string }) => {
  // `changes` is created once, below, so each render passes the same value.
  const { data: message } = useGetMessage({ id }, changes)
  const { uuid, roomId, topicId, creatorId, originalId } = message ?? {}
  const { data: statistic } = useGetMessageStatistic({ uuid })
  const { data: comments } = useGetCommentsCount({ uuid })
  const { data: topic } = useGetTopic({ id: topicId })
  const { data: creator } = useGetUser({ id: creatorId }, false)
  const { data: reactions = [] } = useGetReactions({ messageUUID: uuid })
  const { data: original } = useGetMessage({ id: originalId })
  const { data: originalCreator } = useGetUser({ id: original?.creatorId })
  // A message without a product of its own takes that of its original. The same id is then looked
  // up both as a product and as a red envelope.
  const productId = message?.content?.productId ?? original?.content?.productId
  const { data: product } = useGetProduct({ id: productId, roomId })
  const { data: redEnvelope } = useGetRedEnvelope({ id: productId, roomId })
  const content = useContent(message)
  const originalContent = useContent(original)
  // This return has to follow the hooks, whose number and order must not differ between renders.
  if (!message) return null
  // A message counts as a forward if its original lies in another topic: an original in "t1" makes
  // a message in "t2" a forward, but one in "t1" a reply. Originals that are shop products are
  // excepted. The views counter compares the creator with `given.viewerId`, as the default viewer
  // below is only a placeholder. `given` must stay last to override the rest.
  return (
    <MessagesList.VerticalListItem
      activeTopicId={topicId ?? ""}
      allowedToAddReactions
      allowedToSeeViewsCounter={given.viewerId === creatorId}
      canWriteMessage
      commentsCount={comments?.count ?? 0}
      content={content}
      creatorAvatar={creator?.avatar}
      creatorName={creator?.visibleAs ?? ""}
      date={message.created.toISOString()}
      donatedAmount={statistic?.donatedAmount}
      isActiveMessage={false}
      isCommentsAvailable
      isCommentsMode={false}
      isCreatorOrAdmin={false}
      isDonated={statistic?.isDonated ?? false}
      isFeedMode={false}
      isForward={
        original !== undefined &&
        original.type !== MessageType.SHOP_PRODUCT &&
        original.topicId !== topicId
      }
      isMultiSelectEnabled={false}
      isMultiSelectedMessage={false}
      isPaidLike={
        message.paymentRule !== PaymentRule.PAID && message.type !== MessageType.SHOP_PRODUCT
      }
      isPaidRoom
      isSelectedMessage={false}
      isServiceTopic={false}
      isSubscriber={false}
      message={message}
      myAmount={statistic?.myAmount ?? 0}
      myMbtcAmount={statistic?.myMbtcAmount ?? 0}
      originalMessage={original}
      originalMessageContent={originalContent}
      originalMessageCreatorName={originalCreator?.visibleAs}
      paymentAmount={statistic?.paymentAmount ?? 0}
      paymentCount={statistic?.paymentCount ?? 0}
      product={product}
      reactions={reactions}
      redEnvelope={redEnvelope}
      roomName=""
      roomPaymentRule={PaymentRule.SUBSCRIPTION}
      roomType={RoomType.GROUP}
      state={message.state}
      topicName={topic?.name ?? ""}
      type={message.type}
      viewerId=""
      views={statistic?.views ?? 0}
      {...given}
    />
  )
})

/** The same object until the message says something else. */
const useContent = (message?: Message) =>
  // biome-ignore lint/correctness/useExhaustiveDependencies: a record stays the same when it changes
  useMemo(() => message?.content, [message, message?._content])

/**
 * `_content` is also what `useContent` depends on, so the two belong together when the stored
 * field is renamed.
 */
const changes = shouldUpdateObject([
  "state",
  "_content",
  "modified",
  "roomId",
  "topicId",
  "commentsEnabled",
  "mentions",
])

/** The room with a message of every type. */
export const findRoomOfEveryKind = (api: Api): string => {
  const rooms = api.db.getCollection("Room")
  // Throws if the database has no room of this name, because the `!` does no check at run time.
  return rooms.filtered("name == $0", "Every Kind of Message").at(0)!.id
}
