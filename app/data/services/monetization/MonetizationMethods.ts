/*
 * Passes requests about payments, plans and payout accounts on to `this.http`, the client of the
 * service. The class has no fields of its own: each method declares `this: Api`, so it has to be
 * called on an `Api` object, whose `http` it uses. Results go back to the caller as the client
 * returns them, so failures reach the caller too, and nothing is stored here. Most arguments are
 * also passed on as they are; `getDonors` is the exception that translates its request first.
 */
import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import { type DonorsRequest, toDonorsQuery } from "./toDonorsQuery"

/** The earnings of creators, their subscription plans, and their account for payouts. */
export class MonetizationMethods {
  getDonors(this: Api, request: DonorsRequest): ReturnType<HttpClient["getDonors"]> {
    return this.http.getDonors(toDonorsQuery(request))
  }

  getPayments(this: Api, { roomId }: { roomId: string }): ReturnType<HttpClient["getPayments"]> {
    return this.http.getPayments(roomId)
  }

  /** No screen uses this. */
  getProductsStatistic(
    this: Api,
    query?: Parameters<HttpClient["getProductsStatistic"]>[0],
  ): ReturnType<HttpClient["getProductsStatistic"]> {
    return this.http.getProductsStatistic(query)
  }

  /** The subscription plans of a room. */
  getActiveProductPrices(
    this: Api,
    query?: Parameters<HttpClient["getActiveProductPrices"]>[0],
  ): ReturnType<HttpClient["getActiveProductPrices"]> {
    return this.http.getActiveProductPrices(query)
  }

  /** Creates a subscription plan. */
  putProductPrice(
    this: Api,
    price: Parameters<HttpClient["putProductPrice"]>[0],
  ): ReturnType<HttpClient["putProductPrice"]> {
    return this.http.putProductPrice(price)
  }

  deactivateProductPrice(
    this: Api,
    price: { id: string },
  ): ReturnType<HttpClient["deactivateProductPrice"]> {
    return this.http.deactivateProductPrice(price)
  }

  /**
   * Takes the bare id, while `deactivateProductPrice` takes an object with the id.
   */
  cancelSubscriptionPlan(
    this: Api,
    subscriptionId: string,
  ): ReturnType<HttpClient["cancelSubscriptionPlan"]> {
    return this.http.cancelSubscriptionPlan(subscriptionId)
  }

  getSubscriptionsByRoom(
    this: Api,
    query?: Parameters<HttpClient["getSubscriptionsByRoom"]>[0],
  ): ReturnType<HttpClient["getSubscriptionsByRoom"]> {
    return this.http.getSubscriptionsByRoom(query)
  }

  getMySubscriptions(
    this: Api,
    query?: Parameters<HttpClient["getMySubscriptions"]>[0],
  ): ReturnType<HttpClient["getMySubscriptions"]> {
    return this.http.getMySubscriptions(query)
  }

  createStandartAccount(this: Api): ReturnType<HttpClient["createStandartAccount"]> {
    return this.http.createStandartAccount()
  }

  /** The page on which the payment provider verifies the identity of the creator. */
  getAccountLinks(
    this: Api,
    query?: Parameters<HttpClient["getAccountLinks"]>[0],
  ): ReturnType<HttpClient["getAccountLinks"]> {
    return this.http.getAccountLinks(query)
  }

  /** Rejects with status 404 if there is no account. */
  isAccountActive(this: Api): ReturnType<HttpClient["isAccountActive"]> {
    return this.http.isAccountActive()
  }

  disconnectStripeAccount(this: Api): ReturnType<HttpClient["disconnectStripeAccount"]> {
    return this.http.disconnectStripeAccount()
  }
}
