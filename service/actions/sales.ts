import { MessageType, ProductState } from "../../app/foundation/constants/enums.ts"
import { asId } from "../http/fields.ts"
import type { Message } from "../store/records.ts"
import type { Store } from "../store/store.ts"

/** Gives up the open payments for a message that is being deleted or moved. */
export const refusePayments = ({ commerce }: Store, { uuid }: Message): void => {
  for (const payment of commerce.payments.values())
    if (payment.messageUuid === uuid && payment.state === "OPEN") payment.state = "FAILED"
}

/** Nobody can order a product whose message was deleted. */
export const withdrawProduct = ({ commerce }: Store, { type, content }: Message): void => {
  const isProduct = type === MessageType.SHOP_PRODUCT
  const product = isProduct && commerce.products.get(asId(content.productId))
  if (product) product.state = ProductState.EXPIRED
}
