import { useCallback, useEffect, useMemo, useState } from "react"
import { useGuestHandler } from "@/data/hooks"
import { canSeeBuyers, canSeeTips, type InTopic } from "@/data/permissions"
import type { AppointmentInvite, Message } from "@/data/protocol"
import { hapticTrigger, PaymentType } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation, type Routes } from "@/platform/navigation"
import type { PaymentOrder } from "@/screens/payment"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../ChatProvider"

/** Asks to pay for something, or to see who has paid for it. */
export type PaymentRequest = {
  type: PaymentType
  /** The paid post, the product or the message to tip. */
  message?: Message
  /** Set once the viewer has confirmed which product to buy. */
  order?: PaymentOrder
  /** The invitation to a paid appointment. */
  invite?: AppointmentInvite
  redEnvelopeId?: string
}

/**
 * Opens the payment sheet. If the viewer is the one who receives the money, opens the list of
 * payers instead.
 */
export const usePayment = () => {
  const [request, setRequest] = useState<PaymentRequest>()
  // The user can ask for another payment while the sheet still slides out. This request then waits,
  // because the sheet only opens again after it was rendered as closed.
  const [next, setNext] = useState<PaymentRequest>()
  useEffect(() => {
    if (request || !next) return
    setRequest(next)
    setNext(undefined)
  }, [request, next])
  const latest = useLatest(useChat())
  const { guestHandler } = useGuestHandler()
  const open = useMemo(
    () =>
      guestHandler((request: PaymentRequest) => {
        dismissKeyboard()
        const { type, message } = request
        const donors = describeDonors(request, latest.current)
        if (donors) return Navigation.navigate("DonorListPaidLike", donors)
        if (type === PaymentType.Subscription) {
          return Navigation.navigate("SubscriptionOptions", {
            roomId: latest.current.room.id,
            topicId: message?.topicId ?? undefined,
            messageUUID: message?.uuid ?? undefined,
          })
        }
        setNext(request)
        hapticTrigger()
      }),
    [latest, guestHandler],
  )
  const close = useCallback(() => setRequest(undefined), [])
  const [productMessage, buy] = useState<Message>()
  const stopBuying = useCallback(() => buy(undefined), [])
  return useMemo(
    () => ({ request, open, close, productMessage, buy, stopBuying }),
    [request, open, close, productMessage, stopBuying],
  )
}

/** The parameters for the list of payers. Undefined if the viewer has to pay instead. */
export const describeDonors = (request: PaymentRequest, chat: Chat): Donors | undefined =>
  DONORS[request.type]?.(request, chat)

type Chat = InTopic & { room: { id: string } }
type Donors = Routes["DonorListPaidLike"]

const listDonors = ({ type, message }: PaymentRequest, { room }: Chat): Donors => ({
  type,
  roomId: room.id,
  messageUUID: message?.uuid ?? undefined,
})

const DONORS: Record<
  PaymentType,
  ((request: PaymentRequest, chat: Chat) => Donors | undefined) | undefined
> = {
  [PaymentType.PaidLike]: (request, chat) => {
    const { message } = request
    if (!message || !canSeeTips({ ...chat, message })) return undefined
    const isOwnMessage = message.creatorId === chat.viewer.id
    const topicId = message.topicId ?? undefined
    return { ...listDonors(request, chat), topicId, isOwnMessage, isAssistant: !isOwnMessage }
  },
  [PaymentType.PayPerPost]: (request, chat) =>
    canSeeBuyers(chat) ? listDonors(request, chat) : undefined,
  [PaymentType.Product]: (request, chat) =>
    canSeeBuyers(chat) && !request.order ? listDonors(request, chat) : undefined,
  [PaymentType.RedEnvelope]: ({ type, message, redEnvelopeId }, { room }) => ({
    type,
    roomId: message?.roomId ?? room.id,
    redEnvelopeId,
  }),
  [PaymentType.Donate]: undefined,
  [PaymentType.Subscription]: undefined,
  [PaymentType.AppointmentInvite]: undefined,
}
