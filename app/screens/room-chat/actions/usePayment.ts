import { useCallback, useState } from "react"
import { useLatest } from "@/data/hooks"
import type { AppointmentInvite, Message } from "@/data/protocol"
import { hapticTrigger, PaymentType } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation, type Routes } from "@/platform/navigation"

/** Something to be paid, or the payments that it has received. */
export type PaymentRequest = {
  type: PaymentType
  /** What is paid for, or liked. */
  message?: Message
  /** Of a product: the viewer has confirmed what to buy. */
  order?: PaymentOrder
  /** To an appointment that costs something. */
  invite?: AppointmentInvite
  redEnvelopeId?: string
}

export type PaymentOrder = { quantity: number; cost: number; orderId: string; currency: string }

/** Lets the viewer pay, or leads to those who have paid. */
export const usePayment = (payer: Payer) => {
  const [isOpen, setIsOpen] = useState(false)
  const latest = useLatest(payer)
  const open = useCallback(
    (request: PaymentRequest) => {
      dismissKeyboard()
      const { type, message } = request
      const donors = describeDonors(request, latest.current)
      if (donors) return Navigation.navigate("DonorListPaidLike", donors)
      if (type === PaymentType.Subscription) {
        return Navigation.navigate("SubscriptionOptions", {
          roomId: latest.current.roomId,
          topicId: message?.topicId ?? undefined,
          messageUUID: message?.uuid ?? undefined,
        })
      }
      setIsOpen(true)
      hapticTrigger()
    },
    [latest],
  )
  const buy = useCallback(() => setIsOpen(true), [])
  const close = useCallback(() => setIsOpen(false), [])
  return { isOpen, open, buy, close }
}

type Payer = {
  roomId: string
  viewerId: string
  isCreatorOrAdmin: boolean
  /** Id of the creator on whose behalf the viewer acts. */
  assistantFor?: string
}

/** Whose payments to list, where the viewer is the one who receives them. */
export const describeDonors = (
  { type, message, order, redEnvelopeId }: PaymentRequest,
  { roomId, viewerId, isCreatorOrAdmin, assistantFor }: Payer,
): Routes["DonorListPaidLike"] | undefined => {
  const donors = { type, roomId, messageUUID: message?.uuid ?? undefined }
  switch (type) {
    case PaymentType.PaidLike: {
      const isOwnMessage = message?.creatorId === viewerId
      const isAssistant = assistantFor !== undefined && message?.creatorId === assistantFor
      const topicId = message?.topicId ?? undefined
      if (!isOwnMessage && !isAssistant) return undefined
      return { ...donors, topicId, isOwnMessage, isAssistant }
    }
    case PaymentType.PayPerPost:
      return isCreatorOrAdmin ? donors : undefined
    case PaymentType.Product:
      return isCreatorOrAdmin && !order ? donors : undefined
    case PaymentType.RedEnvelope:
      return { type, roomId: message?.roomId ?? roomId, redEnvelopeId }
    default:
      return undefined
  }
}
