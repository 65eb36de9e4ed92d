import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import type { Reply } from "./PaymentMethods"

export type ConfirmOrder = Parameters<HttpClient["confirmOrder"]>[0]

export class OrderMethods {
  /** Reserves the product. The id in the reply is needed for the payment. */
  async confirmOrder(this: Api, order: ConfirmOrder): Promise<Reply<"confirmOrder">> {
    return (await this.http.confirmOrder(order)).data
  }
}
