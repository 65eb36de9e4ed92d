import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import { createClient, untilAnswered } from "../session/reach"
import { TIME_TO_ANSWER, within } from "../session/within"
import { type ConfirmedPayment, confirmPayment, settleInterruptedPayments } from "./confirmPayment"

type PaymentCalls = Pick<
  HttpClient,
  | "attachPaymentMethod"
  | "cancelPaymentStripe"
  | "confirmOrder"
  | "createCustomStripeAccount"
  | "createPaymentMethod"
  | "getEarnings"
  | "getPaymentCustomAccount"
  | "getRate"
  | "getSavedCards"
  | "getStripeClientSecret"
  | "getStripeSessionId"
  | "getTotalPaymentsTransactionsHistory"
  | "paymentHix"
  | "subscriptionSubscribe"
  | "updatePaymentMethod"
>
export type Reply<Name extends keyof PaymentCalls> = Awaited<ReturnType<PaymentCalls[Name]>>["data"]
type Request<Name extends keyof PaymentCalls> = Parameters<PaymentCalls[Name]>[0]

export type EarningsStatisticResponse = Reply<"getEarnings">
export type TotalTransactionsHistoryResponse = Reply<"getTotalPaymentsTransactionsHistory">

/** Card payments. Each operation resolves with the data of the reply. */
export class PaymentMethods {
  /** The client confirms the payment at the card provider with the secret in the reply. */
  async getClientSecret(
    this: Api,
    payment: Request<"getStripeClientSecret">,
  ): Promise<Reply<"getStripeClientSecret">> {
    return (await within(TIME_TO_ANSWER, this.http.getStripeClientSecret(payment))).data
  }

  async getSessionId(
    this: Api,
    payment: Request<"getStripeSessionId">,
  ): Promise<Reply<"getStripeSessionId">> {
    return (await this.http.getStripeSessionId(payment)).data
  }

  /**
   * Charges the card. Rejects only if it wasn't charged. The user is shown `receipt` if the client is
   * closed before the outcome is known.
   */
  confirmPayment(this: Api, payment: ConfirmedPayment): Promise<void> {
    return confirmPayment(this, payment)
  }

  /**
   * Finishes the payments that were interrupted when the client was closed. Resolves with the receipts
   * of those that were made. The others can no longer be made.
   */
  settleInterruptedPayments(this: Api): Promise<string[]> {
    return settleInterruptedPayments(this)
  }

  /** Gives up a payment that has failed. The reply says whether it was made all the same. */
  async cancelPaymentStripe(
    this: Api,
    payment: Request<"cancelPaymentStripe">,
  ): Promise<Reply<"cancelPaymentStripe">> {
    return (await this.http.cancelPaymentStripe(payment)).data
  }

  /** Registers the viewer as a customer of the room at the card provider. */
  async createCustomStripeAccount(
    this: Api,
    card: Request<"createCustomStripeAccount">,
  ): Promise<Reply<"createCustomStripeAccount">> {
    return (await within(TIME_TO_ANSWER, this.http.createCustomStripeAccount(card))).data
  }

  /** Starts saving a card. The secret in the reply is confirmed like the one of a payment. */
  async createPaymentMethod(
    this: Api,
    card: Request<"createPaymentMethod">,
  ): Promise<Reply<"createPaymentMethod">> {
    return (await within(TIME_TO_ANSWER, this.http.createPaymentMethod(card))).data
  }

  async attachPaymentMethod(
    this: Api,
    card: Request<"attachPaymentMethod">,
  ): Promise<Reply<"attachPaymentMethod">> {
    return (await within(TIME_TO_ANSWER, this.http.attachPaymentMethod(card))).data
  }

  /** Changes the card of a subscription. If there is no answer, the request is repeated. */
  updatePaymentMethod(
    this: Api,
    change: Request<"updatePaymentMethod">,
  ): Promise<Reply<"updatePaymentMethod">> {
    const client = createClient(this)
    return untilAnswered(this, () => client.updatePaymentMethod(change))
  }

  /**
   * If there is no answer, the request is repeated. Subscribing to the same plan again charges nothing.
   */
  subscriptionSubscribe(
    this: Api,
    subscription: Request<"subscriptionSubscribe">,
  ): Promise<Reply<"subscriptionSubscribe">> {
    const client = createClient(this)
    return untilAnswered(this, () => client.subscriptionSubscribe(subscription))
  }

  async getSavedCards(
    this: Api,
    selection: Request<"getSavedCards">,
  ): Promise<Reply<"getSavedCards">> {
    return (await within(TIME_TO_ANSWER, this.http.getSavedCards(selection))).data
  }

  async getProviderAccountId(
    this: Api,
    account: Request<"getPaymentCustomAccount">,
  ): Promise<Reply<"getPaymentCustomAccount">> {
    return (await this.http.getPaymentCustomAccount(account)).data
  }

  async getRate(
    this: Api,
    currency: Request<"getRate"> = { type: "usd" },
  ): Promise<Reply<"getRate">> {
    return (await this.http.getRate(currency)).data
  }

  async paymentHix(this: Api, payment: Request<"paymentHix">): Promise<Reply<"paymentHix">> {
    return (await this.http.paymentHix(payment)).data
  }

  async getTotalPaymentsTransactionsHistory(this: Api): Promise<TotalTransactionsHistoryResponse> {
    return (await this.http.getTotalPaymentsTransactionsHistory()).data
  }

  async getEarnings(this: Api): Promise<EarningsStatisticResponse> {
    return (await this.http.getEarnings()).data
  }
}
