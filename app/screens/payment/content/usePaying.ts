import { useRef } from "react"
import { useApi } from "@/data/hooks"
import {
  type Currency,
  currencyFormat,
  failureMessage,
  PaymentProvider,
  PaymentType,
  sleep,
} from "@/foundation"
import { Analytics, ignoreUnreachable, reporting } from "@/platform/analytics"
import { TIME_TO_ANSWER, within } from "@/platform/http"
import { CardProvider, type PaymentParams } from "@/platform/payments"
import { CONSISTENT_PAYMENT_TYPE, type PaidType, WALLET_LABELS } from "../paymentTypes"
import {
  describeSuccess,
  getFixedPrice,
  isGift,
  isSamePrice,
  type Price,
  type Purchase,
} from "../purchase"
import { endPayment, keyOf, startPayment } from "../runningPayments"
import { texts } from "../texts"
import type { CardProps, PaymentResult } from "../types"
import { describePurchase } from "./describePurchase"
import { describeRequest } from "./describeRequest"
import type { PaymentMethodEntry } from "./useMethods"

/**
 * The ways to pay `price`, which the user sees in the sheet. A payment continues after the user has
 * closed the sheet, so it only uses values from the moment when it was started.
 */
export const usePaying = (purchase: Purchase, price: Price, sheet: Sheet) => {
  const { paymentType, room, productPrice: plan, isUpdatePaymentMethod } = purchase
  const attachPaymentMethod = useApi("attachPaymentMethod")
  const getClientSecret = useApi("getClientSecret")
  const cancelPaymentStripe = useApi("cancelPaymentStripe")
  const confirmPayment = useApi("confirmPayment")
  const createCustomStripeAccount = useApi("createCustomStripeAccount")
  const createPaymentMethod = useApi("createPaymentMethod")
  const getMySubscriptions = useApi("getMySubscriptions")
  const joinRoom = useApi("joinRoom")
  const updatePaymentMethod = useApi("updatePaymentMethod")
  const subscriptionSubscribe = useApi("subscriptionSubscribe")
  const key = keyOf(purchase)

  /** Refuses any other price than the one in the sheet, which then shows the new one. */
  const checkPrice = (current: Price) => {
    if (isSamePrice(current, price)) return
    sheet.onChangePrice(current)
    const amount = currencyFormat(current.amount, current.currency)
    throw new Error(texts.priceChanged({ amount }))
  }

  /** The new card that was saved last. Another attempt to pay with it must not save it again. */
  const savedCard = useRef("")
  const registerCard = async (paymentParams: PaymentParams): Promise<string> => {
    const { id } = await CardProvider.createPaymentMethod(paymentParams)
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

  const subscribe = async ({ paymentMethodId, hasPaymentMethod }: RegisteredCard) => {
    if (!plan?.id) throw new Error("Payment::Content: productPrice is required")
    const card = { roomId: room.id, paymentMethodId }
    await createCustomStripeAccount(card)
    if (!hasPaymentMethod) {
      const { status, clientSecret } = await createPaymentMethod(card)
      if (status !== "succeeded" && status !== "created")
        await CardProvider.confirmSetupIntent({ paymentMethodId, clientSecret })
    }
    // Since the sheet was opened, another device may have subscribed or cancelled, and a discount may
    // have ended: a bank can take minutes to confirm the card.
    const own = await within(TIME_TO_ANSWER, getMySubscriptions({ roomId: room.id }))
    const current = { ...purchase, subscription: own.data.content[0] }
    checkPrice(getFixedPrice(current))
    const payment = {
      roomId: room.id,
      receipt: describeSuccess(current, price),
      delayNote: texts.successSubscription({ roomName: room.name ?? "" }),
    }
    if (!isUpdatePaymentMethod)
      return subscriptionSubscribe({ ...BY_CARD, paymentMethodId, planId: plan.id }, payment)
    if (!current.subscription) throw new Error("Payment::Content: subscriptionId is required")
    const subscriptionId = current.subscription.id
    await updatePaymentMethod({ subscriptionId, paymentMethodId }, payment)
    return undefined
  }

  const charge = async (card: RegisteredCard): Promise<Paid> => {
    if (paymentType === PaymentType.Subscription) return { data: await subscribe(card) }
    const { paymentMethodId, savePaymentMethod } = card
    const { id, clientSecret, amount, currency } = await getClientSecret({
      ...describeRequest(purchase, Number(price.amount), price.currency),
      ...BY_CARD,
      paymentMethodId,
    })
    try {
      const known = isGift(paymentType) ? price : getFixedPrice(purchase)
      checkPrice({
        amount: String(amount ?? known.amount),
        currency: (currency as Currency | undefined) ?? known.currency,
      })
    } catch (failure) {
      cancelPaymentStripe({ paymentId: String(id) }).catch(ignoreUnreachable("cancel a payment"))
      throw failure
    }
    await confirmPayment({
      paymentId: id,
      clientSecret,
      paymentMethodId,
      savePaymentMethod,
      receipt: describeSuccess(purchase, price),
      postId: paymentType === PaymentType.PayPerPost ? purchase.message?.id : undefined,
    })
    return { paymentId: id }
  }

  const tellFailure = async (failure: unknown): Promise<undefined> => {
    const type = CONSISTENT_PAYMENT_TYPE[paymentType]()
    await sleep(TIME_TO_SETTLE)
    sheet.onChangeTipMessage(texts.failure({ type, stripeError: reasonOf(failure) }))
    await sleep(TIME_TO_NOTICE)
  }

  /**
   * Does nothing if the same thing is already being paid for. `pay` resolves with nothing if the user
   * has changed their mind.
   */
  const payOnce = async (pay: () => Promise<Paid | undefined>): Promise<void> => {
    if (!startPayment(key)) return
    try {
      sheet.onChangeTipMessage()
      const paid = await pay().catch(tellFailure)
      if (!paid) return
      sheet.showMessage({ data: paid.data })
      Analytics.logPurchase(describePurchase(purchase, price, paid.paymentId))
    } finally {
      // Not before the user sees the outcome, so that another tap can't pay again.
      endPayment(key)
    }
  }

  const payWithCard: CardProps["onPaymentProcess"] = ({ paymentParams, savePaymentMethod }) =>
    payOnce(async () => {
      const paymentMethodId = await registerCard(paymentParams).catch((failure) => {
        throw new Error(explanationOf(failure))
      })
      return charge({ paymentMethodId, savePaymentMethod })
    })

  /** Charges a saved card. For the other methods, it opens their panel. */
  const choose = ({ type, card }: PaymentMethodEntry) =>
    payOnce(async () => {
      if (IS_FOR_MEMBERS[paymentType] && room.isPeeked) await joinRoom({ id: room.id })
      if (type !== "SavedCard") sheet.openPanel(type === "Card" ? "Card" : "Wallet")
      if (!card) return undefined
      return charge({ paymentMethodId: card.id, hasPaymentMethod: Boolean(card.setupIntent) })
    })

  const payWithWallet = () =>
    payOnce(async () => {
      const label = WALLET_LABELS[paymentType]({ name: purchase.receiver?.visibleAs ?? "" })
      const { amount, currency } = price
      try {
        // Nothing may be awaited before, because browsers open the wallet only in a click handler.
        const { tokenId } = await CardProvider.requestWalletPayment({ amount, currency, label })
        const paid = await charge({
          paymentMethodId: await registerCard({ card: { token: tokenId } }),
        })
        CardProvider.completeWalletPayment().catch(reporting("close the wallet"))
        return paid
      } catch (failure) {
        CardProvider.cancelWalletPayment().catch(reporting("close the wallet"))
        if (CANCELLED.includes((failure as { code?: string }).code ?? "")) return undefined
        throw failure
      }
    })

  return { choose, payWithCard, payWithWallet }
}

type RegisteredCard = {
  paymentMethodId: string
  /** Keeps the card for later payments. */
  savePaymentMethod?: boolean
  /** The user has already allowed the service to charge this card for subscriptions. */
  hasPaymentMethod?: boolean
}

/** Subscriptions have no payment id, because the service charges for them. */
type Paid = { data?: PaymentResult["data"]; paymentId?: number }

export type Panel = "Card" | "Wallet"

export type Sheet = {
  openPanel: (panel: Panel) => void
  /** Closes the sheet and tells its caller about the success. The user learns it elsewhere. */
  showMessage: (result: Pick<PaymentResult, "data">) => void
  /** Shows an error. Without a text, hides it. */
  onChangeTipMessage: (message?: string) => void
  /** Shows another price than before, which the user hasn't agreed to yet. */
  onChangePrice: (price: Price) => void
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

/** In ms. If the price has changed, an impatient second tap must not agree to the new one. */
const TIME_TO_NOTICE = 1000

/** The service adds details after a semicolon that users shouldn't see. */
const reasonOf = (failure: unknown): string => failureMessage(failure).split(";")[0] ?? ""

/** For cards, the service first says in technical terms what failed, and then explains it. */
const explanationOf = (failure: unknown): string => {
  const reason = reasonOf(failure)
  return /^[^.]*\.\s*([^.]+\.?)/.exec(reason)?.[1] ?? reason
}
