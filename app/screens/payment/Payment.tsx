import { memo, useEffect, useState } from "react"
import {
  hasNewDetails,
  useApi,
  useGetAppointment,
  useGetMessage,
  useGetProduct,
  useGetRoom,
  useGetUser,
  useGetViewer,
  useHasSynced,
} from "@/data/hooks"
import {
  AppointmentState,
  errorAlert,
  lookUp,
  MessageState,
  PaymentType,
  sleep,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useAskBeforeLeaving } from "@/platform/updates"
import { BottomSheet } from "@/ui"
import { useIsMounted, useLatest } from "@/ui/hooks"
import { Content } from "./content"
import { CONSISTENT_PAYMENT_TYPE, type PaidType } from "./paymentTypes"
import type { Purchase } from "./purchase"
import { keyOf, useIsPaying } from "./runningPayments"
import { texts } from "./texts"
import type { PaymentProps, PaymentResult } from "./types"

/** The sheet through which the user pays for everything. */
export const Payment = memo((props: PaymentProps) => {
  const { isVisible, onHide, onSuccess } = props
  const purchase = usePurchase(props)
  const [error, setError] = useState<string>()
  // The user has just been told about a payment, and must not make it again.
  const isReady = useInterruptedPayments(onHide)
  const key = purchase && keyOf(purchase)
  const shown = useLatest(isVisible ? key : undefined)
  // The user can leave the screen that contains the sheet. A payment continues all the same.
  const isMounted = useIsMounted()
  const endWork = useAskBeforeLeaving(isVisible && purchase !== undefined)
  const isPaying = useIsPaying(key)
  const obstacle = useObstacle(props, purchase)
  const getPayer = useApi("getCurrentUser")
  useEffect(() => {
    if (!isVisible || !obstacle) return
    onHide()
    if (!isPaying) errorAlert({ body: obstacle() })
  }, [isVisible, obstacle, isPaying, onHide])
  if (!purchase || !key) return null

  const finish = (close: () => void, result: PaymentResult) => {
    // The user may have opened the sheet for something else by now.
    if (shown.current === key) {
      endWork()
      close()
    }
    onSuccess?.(result)
  }
  const tellFailure = (message?: string) => {
    if (shown.current === key && isMounted()) setError(message)
    // Nothing was charged, so another account that is open by now doesn't show it.
    else if (message && getPayer()) errorAlert({ body: message })
  }
  return (
    <BottomSheet
      isVisible={isVisible}
      isInputSafe={isPaying}
      error={error}
      accessibilityLabel={CONSISTENT_PAYMENT_TYPE[purchase.paymentType]()}
      testID="payment_sheet"
      onHide={() => {
        setError(undefined)
        onHide()
      }}
    >
      {({ close, dismiss }) => (
        <Content
          key={key}
          purchase={purchase}
          isReady={isReady}
          onHide={dismiss}
          showMessage={(result) => finish(close, result)}
          onChangeTipMessage={tellFailure}
        />
      )}
    </BottomSheet>
  )
})

/** Why the user can't pay any more. */
const useObstacle = (
  { message, invite }: PaymentProps,
  purchase?: Purchase,
): (() => string) | undefined => {
  const { data: known } = useGetMessage({ id: message?.id })
  const { data: appointment } = useGetAppointment({ id: invite?.appointmentId })
  // Before, the chat may only not be known yet. The sheet opens as soon as it is.
  const hasSynced = useHasSynced()
  if (appointment?.state === AppointmentState.DELETED) return texts.appointmentGone
  if (appointment && !purchase && hasSynced) return texts.appointmentRoomGone
  const isGone =
    !known || known.state === MessageState.REMOVED || known.state === MessageState.MOVED
  return message && isGone ? texts.messageGone : undefined
}

/** Reads the records that belong to the payment. Undefined while the room or the appointment isn't known. */
const usePurchase = (props: PaymentProps): Purchase | undefined => {
  const { paymentType, message, order, invite, productPrice } = props
  const { data: viewer } = useGetViewer()
  const { data: appointment } = useGetAppointment({ id: invite?.appointmentId })
  const { data: room } = useGetRoom({ id: props.roomId ?? appointment?.roomId }, hasNewDetails)
  const productId = message?.content?.productId
  const { data: product } = useGetProduct({ id: productId, roomId: room?.id })
  const receiverId = lookUp(RECEIVERS, paymentType)?.({ message, appointment })
  const { data: receiver } = useGetUser({ id: receiverId ?? room?.creatorId })
  const { data: creator } = useGetUser({
    id: product?.ownerId ?? message?.creatorId ?? room?.creatorId,
  })
  if (!room || paymentType === PaymentType.RedEnvelope) return undefined
  if (invite && !appointment) return undefined
  return {
    paymentType,
    payerId: viewer?.id,
    room,
    receiver,
    creator,
    message,
    product,
    order,
    invite,
    appointment,
    productPrice,
    subscription: props.subscription,
    isTrialAllowed: props.isTrialAllowed,
    isUpdatePaymentMethod: props.isUpdatePaymentMethod,
  }
}

/** The id of the user who gets the money. Undefined if this is the creator of the room. */
const RECEIVERS: Record<
  PaidType,
  ((records: Pick<Purchase, "message" | "appointment">) => string | undefined) | undefined
> = {
  [PaymentType.PaidLike]: ({ message }) => message?.creatorId,
  [PaymentType.AppointmentInvite]: ({ appointment }) => appointment?.creatorId,
  [PaymentType.Donate]: undefined,
  [PaymentType.Product]: undefined,
  [PaymentType.PayPerPost]: undefined,
  [PaymentType.Subscription]: undefined,
}

/**
 * Whether the outcome of earlier payments is known, which were interrupted when the client was closed.
 * Until then, the user might pay for the same thing again. Calls `onPaid` if one was made.
 */
const useInterruptedPayments = (onPaid: () => void): boolean => {
  const settle = useApi("settleInterruptedPayments")
  const latest = useLatest(onPaid)
  const [isSettled, setSettled] = useState(false)
  useEffect(() => {
    const timeUp = sleep(LONGEST_CHECK).then(() => false)
    Promise.race([settle(), timeUp])
      .then((isPaid) => isPaid && latest.current())
      .catch(ignoreUnreachable("settle interrupted payments"))
      .finally(() => setSettled(true))
  }, [settle, latest])
  return isSettled
}

/** In ms. A payment whose outcome the service can't tell must not prevent all others. */
const LONGEST_CHECK = 15_000
