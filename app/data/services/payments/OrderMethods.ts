import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import type { Reply } from "./PaymentMethods"

export type ConfirmOrder = Parameters<HttpClient["confirmOrder"]>[0]

export class OrderMethods {
  /**
   * Reserves the product. The id in the reply is needed for the payment. Only members can order, so
   * visitors join the room first.
   */
  async confirmOrder(this: Api, order: ConfirmOrder): Promise<Reply<"confirmOrder">> {
    const { roomId } = order
    if (this.db.getById("Room", roomId)?.isPeeked) await this.joinRoom({ id: roomId })
    return (await this.http.confirmOrder(order)).data
  }
}
