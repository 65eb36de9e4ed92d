import { memo, useEffect, useRef, useState } from "react"
import {
  useApi,
  useGetAppointment,
  useGetProduct,
  useGetRoom,
  useGetUser,
  useLatest,
} from "@/data/hooks"
import type { Room } from "@/data/protocol"
import {
  common,
  errorAlert,
  getPlanCost,
  hapticTrigger,
  noop,
  PaymentType,
  shouldUpdateObject,
} from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { getServiceTime } from "@/platform/http"
import { BottomSheet } from "@/ui"
import { Content } from "./content"
import { CONSISTENT_PAYMENT_TYPE } from "./paymentTypes"
import { describeSuccess, type Purchase } from "./purchase"
import { keyOf } from "./runningPayments"
import type { PaymentProps, PaymentResult } from "./types"

/** The sheet through which the user pays for everything. */
export const Payment = memo((props: PaymentProps) => {
  const { isVisible, onHide, onSuccess } = props
  const purchase = usePurchase(props)
  const [error, setError] = useState<string>()
  const isReady = useInterruptedPayments((message) => {
    onSuccess({ message })
    // Otherwise, the user might pay for the same thing again.
    onHide()
  })
  const key = purchase && keyOf(purchase)
  const shown = useLatest(isVisible ? key : undefined)
  const hasLeft = useHasLeft()
  if (!purchase || !key) return null

  const title = CONSISTENT_PAYMENT_TYPE[purchase.paymentType]()
  const finish = (close: () => void, { data }: Pick<PaymentResult, "data">) => {
    // The user may have opened the sheet for something else by now.
    if (shown.current === key) close()
    hapticTrigger()
    const message = describeSuccess(purchase)
    onSuccess({ data, message })
    // The screen that would show the message is gone.
    if (hasLeft.current) showAlert({ title, message, buttons: [{ label: common.ok() }] })
  }
  const tellFailure = (message?: string) => {
    if (shown.current === key && !hasLeft.current) setError(message)
    else if (message) errorAlert({ body: message })
  }
  return (
    <BottomSheet
      isVisible={isVisible}
      error={error}
      accessibilityLabel={title}
      testID="payment_sheet"
      onHide={() => {
        setError(undefined)
        onHide()
      }}
    >
      {(close) => (
        <Content
          purchase={purchase}
          isReady={isReady}
          onHide={close}
          showMessage={(result) => finish(close, result)}
          onChangeTipMessage={tellFailure}
        />
      )}
    </BottomSheet>
  )
})

/** Whether the user has left the screen that contains the sheet. A payment continues all the same. */
const useHasLeft = () => {
  const hasLeft = useRef(false)
  useEffect(() => {
    hasLeft.current = false
    return () => {
      hasLeft.current = true
    }
  }, [])
  return hasLeft
}

/** Reads the records that belong to the payment. Undefined while the room isn't known. */
const usePurchase = (props: PaymentProps): Purchase | undefined => {
  const { paymentType, message, order, invite, productPrice } = props
  const { data: appointment } = useGetAppointment({ id: invite?.appointmentId })
  const { data: room } = useGetRoom({ id: props.roomId ?? appointment?.roomId }, hasNewName)
  const productId = message?.content?.productId
  const { data: product } = useGetProduct({ id: productId, roomId: room?.id })
  const isTip = paymentType === PaymentType.PaidLike
  const author = message?.creatorId
  const { data: receiver } = useGetUser({
    id: appointment?.creatorId ?? (isTip ? author : room?.creatorId),
  })
  const { data: creator } = useGetUser({ id: product?.ownerId ?? author ?? room?.creatorId })
  if (!room || paymentType === PaymentType.RedEnvelope) return undefined
  const isPlan = paymentType === PaymentType.Subscription && productPrice
  return {
    paymentType,
    room,
    receiver,
    creator,
    message,
    product,
    order,
    invite,
    appointment,
    productPrice,
    productPriceCost: isPlan ? getPlanCost(productPrice, getServiceTime()) : 0,
    subscriptionId: props.subscriptionId,
    isUpdatePaymentMethod: props.isUpdatePaymentMethod,
  }
}

const hasNewName = shouldUpdateObject<Room>(["name"])

/**
 * Learns the outcome of payments during which the client was closed, and passes on the receipts of
 * those that were made. Resolves to true when all of them are settled.
 */
const useInterruptedPayments = (onPaid: (receipt: string) => void): boolean => {
  const settle = useApi("settleInterruptedPayments")
  const latest = useLatest(onPaid)
  const [isSettled, setSettled] = useState(false)
  useEffect(() => {
    settle()
      .then((receipts) => {
        for (const receipt of receipts) latest.current(receipt)
      })
      .catch(noop)
      .finally(() => setSettled(true))
  }, [settle, latest])
  return isSettled
}
