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
export const describeDonors = (
  { type, message, order, redEnvelopeId }: PaymentRequest,
  chat: InTopic & { room: { id: string } },
): Routes["DonorListPaidLike"] | undefined => {
  const roomId = chat.room.id
  const donors = { type, roomId, messageUUID: message?.uuid ?? undefined }
  switch (type) {
    case PaymentType.PaidLike: {
      if (!message || !canSeeTips({ ...chat, message })) return undefined
      const isOwnMessage = message.creatorId === chat.viewer.id
      const topicId = message.topicId ?? undefined
      return { ...donors, topicId, isOwnMessage, isAssistant: !isOwnMessage }
    }
    case PaymentType.PayPerPost:
      return canSeeBuyers(chat) ? donors : undefined
    case PaymentType.Product:
      return canSeeBuyers(chat) && !order ? donors : undefined
    case PaymentType.RedEnvelope:
      return { type, roomId: message?.roomId ?? roomId, redEnvelopeId }
    default:
      return undefined
  }
}
