import {
  EventContentType,
  EventType,
  MessageType,
  ProductState,
} from "../../app/foundation/constants/enums.ts"
import { asId, type Fields } from "../http/fields.ts"
import type { Service } from "../service.ts"
import type { Product } from "../store/commerce.ts"
import type { Message } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { tellMembers } from "./tell.ts"

/** A product as clients receive it. */
export const productFor = ({ shares: _shares, ...product }: Product) => product

/** A product can't be ordered after its message was deleted. */
export const withdrawProduct = ({ commerce }: Store, { type, content }: Message): void => {
  const isProduct = type === MessageType.SHOP_PRODUCT
  const product = isProduct && commerce.products.get(asId(content.productId))
  if (product) product.state = ProductState.EXPIRED
}

/** Sends two frames, because a frame carries either the pictures or the other fields. */
export const tellProduct = (service: Service, product: Product): void => {
  const { attachments: _attachments, ...others } = productFor(product)
  tell(service, product, { ...others, isInfinite: product.quantity === null })
  tellPictures(service, product)
}

export const tellPictures = (service: Service, product: Product) =>
  tell(service, product, { id: product.id, attachments: product.attachments })

const tell = (service: Service, { roomId }: Product, data: Fields) => {
  const room = service.store.rooms.get(roomId)
  if (!room) return
  tellMembers(service, room, {
    event: EventType.MESSAGE_CHANGED,
    contentType: EventContentType.PRODUCT,
    data,
  })
}
