import { useEffect, useState } from "react"
import { useGetProduct } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { PaymentType } from "@/foundation"
import type { PaymentOrder } from "@/screens/payment"
import { BottomSheet } from "@/ui"
import { Content } from "./Content"

/** The sheet in which a member orders a product. It is open while there is a `message`. */
export const BuyingProduct = ({ message, ...rest }: BuyingProductProps) =>
  // Each order starts anew, with the current price of its product.
  message && <ProductSheet key={message.id} {...rest} message={message} />

type BuyingProductProps = {
  roomId: string
  /** The message that offers the product. */
  message?: Message
  /** The parent has to remove the message then. */
  onHide: () => void
  /** Asks the member to pay for the order. */
  onOpenPayment: (request: ProductPayment) => void
}

type ProductPayment = {
  type: typeof PaymentType.Product
  message: Message
  order: PaymentOrder
}

const ProductSheet = ({ roomId, message, onHide, onOpenPayment }: ProductSheetProps) => {
  const productId = message.content?.productId
  const { data: product, loading } = useGetProduct({ id: productId, roomId, force: true })
  const [error, setError] = useState<string>()
  const isMissing = !product && !loading
  useEffect(() => {
    if (isMissing) onHide()
  }, [isMissing, onHide])
  return (
    <BottomSheet
      isVisible={Boolean(product)}
      onHide={onHide}
      error={error}
      accessibilityLabel={product?.name}
      testID="buying_product"
    >
      {({ dismiss }) =>
        product && (
          <Content
            roomId={roomId}
            product={product}
            isLoading={loading}
            onHide={dismiss}
            onError={setError}
            onOpenPayment={(order) => {
              onHide()
              onOpenPayment({ type: PaymentType.Product, message, order })
            }}
          />
        )
      }
    </BottomSheet>
  )
}

type ProductSheetProps = BuyingProductProps & { message: Message }
