import type { HttpClient, RoomSubscription } from "@/data/protocol"
import { TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { changeSubscription, type SubscriptionPayment } from "./changeSubscription"
import { type ConfirmedPayment, confirmPayment } from "./confirmPayment"
import { settleInterruptedPayments } from "./settleInterruptedPayments"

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

  /** No screen uses this. */
  async getSessionId(
    this: Api,
    payment: Request<"getStripeSessionId">,
  ): Promise<Reply<"getStripeSessionId">> {
    return (await this.http.getStripeSessionId(payment)).data
  }

  /**
   * Charges the card and shows the user the receipt. Rejects only if the card wasn't charged, and
   * may therefore wait until the service can be reached.
   */
  confirmPayment(this: Api, payment: ConfirmedPayment): Promise<void> {
    return confirmPayment(this, payment)
  }

  /**
   * Finishes the payments that were interrupted when the client was closed, and shows the receipts of
   * those that were made. Resolves with whether there was one. The others can no longer be made.
   */
  settleInterruptedPayments(this: Api): Promise<boolean> {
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

  /** Changes the card of a subscription. Like `confirmPayment`, it only rejects if that failed. */
  async updatePaymentMethod(
    this: Api,
    change: Request<"updatePaymentMethod">,
    payment: SubscriptionPayment,
  ): Promise<void> {
    await changeSubscription(this, payment, (client) => client.updatePaymentMethod(change))
  }

  /** Subscribes or changes the plan. Like `confirmPayment`, it only rejects if that failed. */
  subscriptionSubscribe(
    this: Api,
    subscription: Request<"subscriptionSubscribe">,
    payment: SubscriptionPayment,
  ): Promise<Pick<RoomSubscription, "state"> | undefined> {
    return changeSubscription(this, payment, (client) => client.subscriptionSubscribe(subscription))
  }

  async getSavedCards(
    this: Api,
    selection: Request<"getSavedCards">,
  ): Promise<Reply<"getSavedCards">> {
    return (await within(TIME_TO_ANSWER, this.http.getSavedCards(selection))).data
  }

  /** No screen uses this. */
  async getProviderAccountId(
    this: Api,
    account: Request<"getPaymentCustomAccount">,
  ): Promise<Reply<"getPaymentCustomAccount">> {
    return (await this.http.getPaymentCustomAccount(account)).data
  }

  /** No screen uses this. */
  async getRate(
    this: Api,
    currency: Request<"getRate"> = { type: "usd" },
  ): Promise<Reply<"getRate">> {
    return (await this.http.getRate(currency)).data
  }

  /** No screen uses this. */
  async paymentHix(this: Api, payment: Request<"paymentHix">): Promise<Reply<"paymentHix">> {
    return (await this.http.paymentHix(payment)).data
  }

  async getTotalPaymentsTransactionsHistory(this: Api): Promise<TotalTransactionsHistoryResponse> {
    return (await this.http.getTotalPaymentsTransactionsHistory()).data
  }

  /** No screen uses this. */
  async getEarnings(this: Api): Promise<EarningsStatisticResponse> {
    return (await this.http.getEarnings()).data
  }
}
