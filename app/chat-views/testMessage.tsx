/*
 * Renders a `MessageContainer` with fixed props for a paid group, so that a test passes only an id
 * and the props it cares about. The props of the test are spread last and win over the defaults.
 */
import { useGetMessage } from "@/data/hooks"
import type { Api } from "@/data/services"
import { MessageType, noop, PaymentRule, RoomType } from "@/foundation"
import { MessageContainer, type MessageContainerProps } from "./messages"

/** For tests: the row of a message in a group whose members may write. */
export const MessageRow = ({ id, ...props }: Partial<MessageContainerProps> & { id: string }) => {
  // The row is rendered even while there is no message: `activeTopicId` is then empty and
  // `isPaidLike` is true.
  const { data: message } = useGetMessage({ id }, false)
  return (
    <MessageContainer
      activeTopicId={message?.topicId ?? ""}
      allowedToAddReactions
      canWriteMessage
      isActiveMessage={false}
      isChannel={false}
      isCommentsAvailable
      isCommentsMode={false}
      isCreatorOrAdmin={false}
      isFeedMode={false}
      isMultiSelectEnabled={false}
      isMultiSelectedMessage={false}
      isPaidLike={
        message?.paymentRule !== PaymentRule.PAID && message?.type !== MessageType.SHOP_PRODUCT
      }
      isPaidRoom
      isSelectedMessage={false}
      isServiceTopic={false}
      isSubscriber={false}
      messageId={id}
      onFinishAudio={noop}
      players={players}
      roomName=""
      roomPaymentRule={PaymentRule.SUBSCRIPTION}
      roomType={RoomType.GROUP}
      viewerId=""
      {...props}
    />
  )
}

/**
 * One map is shared by the rows of this module, so its entries outlive a single row. Pass
 * `players` for a separate one.
 */
const players = new Map()

/** Returns the id of the room that has messages of all types. */
export const findRoomOfEveryKind = (api: Api): string => {
  const rooms = api.db.getCollection("Room")
  // The `!` only quiets the compiler: without such a room, reading `id` throws.
  return rooms.filtered("name == $0", "Every Kind of Message").at(0)!.id
}
