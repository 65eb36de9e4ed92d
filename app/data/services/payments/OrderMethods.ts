import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import type { Reply } from "./PaymentMethods"

export type ConfirmOrder = Parameters<HttpClient["confirmOrder"]>[0]

export class OrderMethods {
  /** Reserves what is bought; it is paid with the id of the order. */
  async confirmOrder(this: Api, order: ConfirmOrder): Promise<Reply<"confirmOrder">> {
    return (await this.http.confirmOrder(order)).data
  }
}
