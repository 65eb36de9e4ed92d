import { useRef } from "react"
import { useApi } from "@/data/hooks"
import { Api } from "@/data/services"
import { currencyFormat, failureMessage, PaymentProvider, PaymentType, sleep } from "@/foundation"
import { Analytics, ignoreUnreachable, reporting } from "@/platform/analytics"
import { getServiceTime, HttpError } from "@/platform/http"
import { CardProvider, type PaymentParams } from "@/platform/payments"
import { CONSISTENT_PAYMENT_TYPE, type PaidType, WALLET_LABELS } from "../paymentTypes"
import { getFirstCharge, getPlanCharges } from "../planCharges"
import { describeSuccess, type Purchase } from "../purchase"
import { endPayment, keyOf, startPayment } from "../runningPayments"
import { texts } from "../texts"
import type { CardProps, PaymentConfirmation, PaymentResult, PreparedPayment } from "../types"
import { describePurchase } from "./describePurchase"
import { describeRequest } from "./describeRequest"
import type { PaymentMethodEntry } from "./useMethods"

/**
 * The steps of a payment. They continue after the user has closed the sheet, so they only use values
 * from the moment when the payment was started.
 */
export const usePaying = (purchase: Purchase, price: Price, sheet: Sheet) => {
  const { paymentType, room, productPrice: plan, subscription, isUpdatePaymentMethod } = purchase
  const isSubscription = paymentType === PaymentType.Subscription
  const attachPaymentMethod = useApi("attachPaymentMethod")
  const getClientSecret = useApi("getClientSecret")
  const cancelPaymentStripe = useApi("cancelPaymentStripe")
  const confirmPayment = useApi("confirmPayment")
  const createCustomStripeAccount = useApi("createCustomStripeAccount")
  const createPaymentMethod = useApi("createPaymentMethod")
  const joinRoom = useApi("joinRoom")
  const updatePaymentMethod = useApi("updatePaymentMethod")
  const subscriptionSubscribe = useApi("subscriptionSubscribe")
  const key = keyOf(purchase)
  const payerId = Api.getInstance().currentUser?.id

  /** Call it before a step at our service. The next account must not pay instead of this one. */
  const checkPayer = () => {
    if (Api.getInstance().currentUser?.id !== payerId) throw new HttpError("canceled")
  }

  /** The new card that was saved last. Another attempt to pay with it must not save it again. */
  const savedCard = useRef("")
  const registerCard = async (paymentParams: PaymentParams): Promise<string> => {
    const { id } = await CardProvider.createPaymentMethod(paymentParams)
    checkPayer()
    if ("token" in paymentParams.card) return id
    // The user may have corrected the security code.
    const { number, expMonth, expYear } = paymentParams.card
    const card = [number, expMonth, expYear].join()
    if (card === savedCard.current) return id
    // The first id now belongs to the user's saved cards, so the payment needs another one.
    await attachPaymentMethod({ paymentMethodId: id })
    savedCard.current = card
    return (await CardProvider.createPaymentMethod(paymentParams)).id
  }

  /** The user must never pay another amount than the one in the sheet. */
  const checkPrice = (amount = Number(price.amount), currency: string = price.currency) => {
    const isSame = Math.round(amount * 100) === Math.round(Number(price.amount) * 100)
    if (isSame && currency === price.currency) return
    throw new Error(texts.priceChanged({ amount: currencyFormat(amount, currency) }))
  }

  const prepare = async (paymentMethodId: string): Promise<PreparedPayment> => {
    checkPayer()
    if (isSubscription) return { paymentMethodId }
    const { id, clientSecret, amount, currency } = await getClientSecret({
      ...describeRequest(purchase, Number(price.amount), price.currency),
      ...BY_CARD,
      paymentMethodId,
    })
    try {
      checkPrice(amount, currency)
    } catch (failure) {
      cancelPaymentStripe({ paymentId: String(id) }).catch(ignoreUnreachable("cancel a payment"))
      throw failure
    }
    return { id, clientSecret, paymentMethodId }
  }

  const subscribe = async ({
    paymentMethodId,
    hasPaymentMethod,
  }: PaymentConfirmation): Promise<Paid["data"]> => {
    if (!plan?.id) throw new Error("Payment::Content: productPrice is required")
    const charges = getPlanCharges({ ...purchase, plan }, getServiceTime())
    checkPrice(getFirstCharge(charges))
    const card = { roomId: room.id, paymentMethodId }
    await createCustomStripeAccount(card)
    if (!hasPaymentMethod) {
      const { status, clientSecret } = await createPaymentMethod(card)
      if (status !== "succeeded" && status !== "created")
        await CardProvider.confirmSetupIntent({ paymentMethodId, clientSecret })
      checkPayer()
    }
    const payment = {
      roomId: room.id,
      receipt: describeSuccess(purchase),
      delayNote: texts.successSubscription({ roomName: room.name ?? "" }),
    }
    if (!isUpdatePaymentMethod)
      return subscriptionSubscribe({ ...BY_CARD, paymentMethodId, planId: plan.id }, payment)
    if (!subscription) throw new Error("Payment::Content: subscriptionId is required")
    await updatePaymentMethod({ subscriptionId: subscription.id, paymentMethodId }, payment)
    return undefined
  }

  const complete = async (payment: PaymentConfirmation): Promise<Paid> => {
    const { paymentId, clientSecret, paymentMethodId, savePaymentMethod } = payment
    if (isSubscription) return { data: await subscribe(payment) }
    if (paymentId && clientSecret) {
      const card = { clientSecret, paymentMethodId, savePaymentMethod }
      const postId = paymentType === PaymentType.PayPerPost ? purchase.message?.id : undefined
      await confirmPayment({ ...card, paymentId, receipt: describeSuccess(purchase), postId })
    }
    return { paymentId }
  }

  const tellFailure = async (reason: string) => {
    const type = CONSISTENT_PAYMENT_TYPE[paymentType]()
    await sleep(TIME_TO_SETTLE)
    sheet.onChangeTipMessage(texts.failure({ type, stripeError: reason }))
  }

  /**
   * Does nothing if the same thing is already being paid for. `pay` resolves with nothing if the user
   * has changed their mind.
   */
  const payOnce = async (pay: () => Promise<Paid | undefined>) => {
    if (!startPayment(key)) return
    sheet.onChangeTipMessage()
    let paid: Paid | undefined
    try {
      paid = await pay()
    } catch (failure) {
      endPayment(key)
      return tellFailure(reasonOf(failure))
    }
    try {
      if (paid) sheet.showMessage({ data: paid.data })
    } finally {
      // Not before the sheet closes, so that another tap can't pay again.
      endPayment(key)
    }
    if (paid) Analytics.logPurchase(describePurchase(purchase, price, paid.paymentId))
  }

  const getSecret: CardProps["onGetClientSecret"] = async ({ paymentParams }) => {
    if (!startPayment(key)) return undefined
    sheet.onChangeTipMessage()
    let describe = explanationOf
    try {
      const paymentMethodId = await registerCard(paymentParams)
      describe = reasonOf
      return await prepare(paymentMethodId)
    } catch (failure) {
      endPayment(key)
      await tellFailure(describe(failure))
      return undefined
    }
  }

  /** Finishes the payment that `getSecret` has started. */
  const confirm: CardProps["onPaymentProcess"] = async (payment) => {
    endPayment(key)
    await payOnce(() => complete(payment))
  }

  /** Charges a saved card. For the other methods, it opens their panel. */
  const choose = ({ type, card }: PaymentMethodEntry) =>
    payOnce(async () => {
      if (IS_FOR_MEMBERS[paymentType] && room.isPeeked) await joinRoom({ id: room.id })
      if (type !== "SavedCard") sheet.openPanel(type === "Card" ? "Card" : "Wallet")
      if (!card) return undefined
      const { id, ...prepared } = await prepare(card.id)
      return complete({ ...prepared, paymentId: id, hasPaymentMethod: Boolean(card.setupIntent) })
    })

  const payWithWallet = () =>
    payOnce(async () => {
      const label = WALLET_LABELS[paymentType]({ name: purchase.receiver?.visibleAs ?? "" })
      const request = { ...price, label }
      try {
        // Nothing may be awaited before, because browsers open the wallet only in a click handler.
        const { tokenId } = await CardProvider.requestWalletPayment(request)
        const paymentMethodId = await registerCard({ card: { token: tokenId } })
        const { id, ...prepared } = await prepare(paymentMethodId)
        const paid = await complete({ ...prepared, paymentId: id })
        CardProvider.completeWalletPayment().catch(reporting("close the wallet"))
        return paid
      } catch (failure) {
        CardProvider.cancelWalletPayment().catch(reporting("close the wallet"))
        if (CANCELLED.includes((failure as { code?: string }).code ?? "")) return undefined
        throw failure
      }
    })

  return { choose, getSecret, confirm, payWithWallet }
}

type Price = { amount: string; currency: string }

/** Subscriptions have no payment id, because the service charges for them. */
type Paid = { data?: PaymentResult["data"]; paymentId?: number }

export type Panel = "Card" | "Wallet"

export type Sheet = {
  openPanel: (panel: Panel) => void
  /** Closes the sheet and tells its caller about the success. The user learns it elsewhere. */
  showMessage: (result: Pick<PaymentResult, "data">) => void
  /** Shows an error. Without a text, hides it. */
  onChangeTipMessage: (message?: string) => void
}

/** Whether users join the room before they pay. */
const IS_FOR_MEMBERS: Record<PaidType, boolean> = {
  [PaymentType.PayPerPost]: true,
  [PaymentType.Subscription]: true,
  [PaymentType.PaidLike]: false,
  [PaymentType.Donate]: false,
  [PaymentType.Product]: false,
  [PaymentType.AppointmentInvite]: false,
}

const BY_CARD = { paymentMethod: "CARD", paymentProvider: PaymentProvider.Stripe } as const

/** The codes of wallets that the user has closed. */
const CANCELLED = ["cancelled", "purchaseCancelled"]

/** In ms. Until then, a closed keyboard or wallet would move the error. */
const TIME_TO_SETTLE = 300

/** The service adds details after a semicolon that users shouldn't see. */
const reasonOf = (failure: unknown): string => failureMessage(failure).split(";")[0] ?? ""

/** For cards, the service first says in technical terms what failed, and then explains it. */
const explanationOf = (failure: unknown): string => {
  const reason = reasonOf(failure)
  return /^[^.]*\.\s*([^.]+\.?)/.exec(reason)?.[1] ?? reason
}
