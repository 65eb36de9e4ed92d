import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import type { Fields } from "../http/fields.ts"
import type { Service } from "../service.ts"
import type { Product } from "../store/commerce.ts"
import { tellMembers } from "./tell.ts"

/** A product as clients receive it. */
export const productFor = ({ shares: _shares, ...product }: Product) => product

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
