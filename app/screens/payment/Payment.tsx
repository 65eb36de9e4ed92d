import { useEffect, useState } from "react"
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
  errorAlert,
  getPlanCost,
  hapticTrigger,
  noop,
  PaymentType,
  shouldUpdateObject,
} from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { BottomSheet } from "@/ui"
import { Content } from "./content"
import { CONSISTENT_PAYMENT_TYPE } from "./paymentTypes"
import { describeSuccess, type Purchase } from "./purchase"
import { nameOf } from "./runningPayments"
import type { PaymentProps, PaymentResult } from "./types"

/** The sheet through which the user pays for everything. */
export const Payment = (props: PaymentProps) => {
  const { isVisible, onHide, onSuccess } = props
  const purchase = usePurchase(props)
  const [error, setError] = useState<string>()
  const isReady = useInterruptedPayments((message) => {
    onSuccess({ message })
    // The user could be about to pay once more.
    onHide()
  })
  const name = purchase && nameOf(purchase)
  const shown = useLatest(isVisible ? name : undefined)
  if (!purchase || !name) return null

  const finish = (close: () => void, { data }: Pick<PaymentResult, "data">) => {
    // The user may have opened the sheet for something else by now.
    if (shown.current === name) close()
    hapticTrigger()
    onSuccess({ data, message: describeSuccess(purchase) })
  }
  const tellFailure = (message?: string) => {
    if (shown.current === name) setError(message)
    else if (message) errorAlert({ body: message })
  }
  return (
    <BottomSheet
      isVisible={isVisible}
      error={error}
      accessibilityLabel={CONSISTENT_PAYMENT_TYPE[purchase.paymentType]()}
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
}

/** Loads the records of what is paid for. Undefined while the room isn't known. */
const usePurchase = (props: PaymentProps): Purchase | undefined => {
  const { paymentType, message, order, invite, productPrice } = props
  const { data: appointment } = useGetAppointment({ id: invite?.appointmentId })
  const { data: room } = useGetRoom({ id: props.roomId ?? appointment?.roomId }, hasNewName)
  const productId = message?.content?.productId
  const { data: product } = useGetProduct({ id: productId, roomId: room?.id })
  const seller = appointment?.creatorId ?? product?.ownerId
  const { data: receiver } = useGetUser({ id: seller ?? message?.creatorId ?? room?.creatorId })
  if (!room || paymentType === PaymentType.RedEnvelope) return undefined
  const isPlan = paymentType === PaymentType.Subscription && productPrice
  return {
    paymentType,
    room,
    receiver,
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
