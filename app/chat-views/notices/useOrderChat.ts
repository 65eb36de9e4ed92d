/*
 * Creates a direct room with the other party, sends the greeting and replaces the current screen
 * with the chat. A ref shared by all calls from one mounted component keeps a second press from
 * starting this again, and failures end in an alert.
 */
import { useRef } from "react"
import { useApi } from "@/data/hooks"
import type { Message, User } from "@/data/protocol"
import {
  failureAlert,
  getTopicIdByName,
  MessageType,
  PaymentRule,
  RoomType,
  TopicName,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { texts } from "./texts"

/** Opens the chat with the other party of an order and sends a greeting that quotes the product. */
export const useOrderChat = () => {
  const createRoom = useApi("createRoom")
  const addRoomMessage = useApi("addRoomMessage")
  // A ref changes at once, whereas state would still read false in a second press before the next
  // render.
  const isOpening = useRef(false)

  const greet = (roomId: string, topicId: string | null, product?: Message) => {
    const { id, uuid, roomId: shopId, topicId: shopTopicId } = product ?? {}
    // A quote needs all four ids. If one is missing, the greeting goes out without a quote.
    const original =
      id && uuid && shopId && shopTopicId
        ? { id, uuid, roomId: shopId, topicId: shopTopicId }
        : undefined
    return addRoomMessage({
      roomId,
      topicId,
      type: MessageType.TEXT,
      paymentRule: PaymentRule.FREE,
      content: { message: texts.defaultMessage(), original },
    })
  }

  return async (other: { id?: string; user?: User }, product?: Message): Promise<void> => {
    if (!other.id || isOpening.current) return
    isOpening.current = true
    // Taken before the request, so that a user who has moved on meanwhile isn't pulled into the
    // chat. In that case no greeting is sent either.
    const isStillHere = Navigation.rememberPlace()
    try {
      const { data: room } = await createRoom({
        type: RoomType.DIRECT,
        contacts: [other.id],
        name: other.user?.visibleAs,
        image: other.user?.avatar ?? "",
      })
      const { id: roomId, topics } = room
      const topicId = getTopicIdByName({ name: TopicName.GENERAL, topics })
      if (!isStillHere()) return
      // Not awaited, so the chat opens without waiting for the greeting. It therefore needs its
      // own catch, as the one below wouldn't see a later rejection.
      greet(roomId, topicId, product).catch(failureAlert)
      await Navigation.replace("RoomChat", {
        roomId,
        topicId: topicId ?? undefined,
        messageUuid: product?.uuid ?? undefined,
      })
    } catch (failure) {
      failureAlert(failure)
    } finally {
      // Also runs after the early return above, so the link works again.
      isOpening.current = false
    }
  }
}
