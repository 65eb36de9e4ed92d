/*
 * Lets a member choose a quantity and, for a shipped product, an address, and then places the
 * order. Quantity and address are kept here, while the total and the state of the button are
 * derived from them and from `product` at each render, so a reloaded product takes effect at once.
 * Pressing the button runs `confirm`, which creates the order first and only then hands its id and
 * cost to `onOpenPayment`. Errors go up through `onError`, since the surrounding sheet shows them.
 */
import { useState } from "react"
import { ScrollView, useWindowDimensions, View } from "react-native"
import { ActionMessageDropdown } from "@/chat-views"
import { useApi } from "@/data/hooks"
import type { Product, ShippingAddress } from "@/data/protocol"
import { common, currencyFormat, failureMessage, SCALE } from "@/foundation"
import { useAskBeforeLeaving } from "@/platform/updates"
import type { PaymentOrder } from "@/screens/payment"
import { Button, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { useIsMounted } from "@/ui/hooks"
import { Address } from "./Address"
import { getTotal, isShipped } from "./order"
import { Quantity } from "./Quantity"
import { describeAddress } from "./shippingAddress"
import { texts } from "./texts"

/** The product, how many to order, how it is shipped and what that costs. */
export const Content = ({
  roomId,
  product,
  isLoading,
  onHide,
  onError,
  onOpenPayment,
}: ContentProps) => {
  const [styles] = useStyles([blocks])
  // Limits the scrolling part to two thirds of the window, so that the total and the button stay
  // in view: 600 of 900.
  const { height } = useWindowDimensions()
  const confirmOrder = useApi("confirmOrder")
  const [quantity, setQuantity] = useState(1)
  const [address, setAddress] = useState<ShippingAddress>()
  // A saved address would be lost with this component. Before one exists, only the quantity is at
  // stake, and leaving needs no question.
  useAskBeforeLeaving(Boolean(address))
  const [isAddressOpen, setAddressOpen] = useState(false)
  const [isOrdering, setOrdering] = useState(false)
  const isMounted = useIsMounted()

  // `product.quantity` isn't taken out here, because `quantity` is the chosen number. The stock
  // may be missing, which means no limit. With 2 left, choosing 3 disables the button; with 0
  // left, even the initial 1 does, and the title says that the product is sold.
  const { id, name, description, attachments, price, currency, shippingPrice } = product
  // Others may have bought the product in the meantime.
  const isAvailable = quantity <= (product.quantity ?? Number.POSITIVE_INFINITY)
  // Becomes false once an address is saved. A product that isn't shipped never asks for one.
  const needsAddress = isShipped(product) && !address
  // Both shown and passed on to the payment, so the member is asked for the amount seen here.
  const cost = getTotal(product, quantity)
  const confirm = async () => {
    // Removes the message of the last attempt, so that it doesn't stand beside the new one.
    onError()
    setOrdering(true)
    try {
      // Without an address, the spread adds nothing to the request.
      const order = await confirmOrder({ roomId, quantity, productId: id, ...address })
      // The user may have closed the sheet, and may be looking at another product.
      if (isMounted()) onOpenPayment({ quantity, cost, orderId: String(order.id), currency })
    } catch (failure) {
      onError(failureMessage(failure))
      // Only a failure releases the button. After a success it keeps loading, so that the same
      // order can't be placed twice while the payment opens.
      setOrdering(false)
    }
  }
  return (
    <>
      <ActionMessageDropdown
        isVisible
        isFixed={false}
        iconSize={24}
        title={name}
        message={description || (attachments?.length === 0 ? "" : common.mediaMessage())}
        attachments={attachments}
        onClose={onHide}
      />
      <ScrollView
        style={[styles.scrolling, { maxHeight: Math.round(height) / 1.5 }]}
        contentContainerStyle={styles.content}
      >
        <Quantity
          quantity={quantity}
          price={price}
          maxQuantity={product.quantity}
          currency={currency}
          onChange={(next) => {
            // The last error belonged to the former quantity and may no longer apply.
            onError()
            setQuantity(next)
          }}
        />
        <View>
          <Text style={styles.title}>{texts.shippingMethod()}</Text>
          <View style={styles.line}>
            <Text style={styles.text}>{product.shippingDescription}</Text>
            <Text style={styles.amount}>{currencyFormat(shippingPrice ?? 0, currency)}</Text>
          </View>
        </View>
        {isShipped(product) && (
          <View>
            <Text style={styles.title}>{texts.shippingAddress()}</Text>
            <TouchableOpacity
              onPress={() => {
                onError()
                setAddressOpen(true)
              }}
              testID="add_address"
              style={styles.address}
            >
              <Text style={address ? styles.text : styles.add}>
                {address ? describeAddress(address) : texts.addAddress()}
              </Text>
            </TouchableOpacity>
          </View>
        )}
      </ScrollView>
      <View style={styles.end}>
        <Text style={styles.total}>
          {`${texts.totalAmount()}: ${currencyFormat(cost, currency)}`}
        </Text>
        <Button
          color="primary"
          title={product.quantity === 0 ? common.sold() : texts.confirmOrder()}
          loading={isLoading || isOrdering}
          disabled={needsAddress || !isAvailable}
          isGuarded
          onPress={confirm}
          testID="confirm_order"
          buttonStyle={blocks.confirm}
        />
      </View>
      <Address isOpen={isAddressOpen} onSave={setAddress} onClose={() => setAddressOpen(false)} />
    </>
  )
}

/**
 * `BuyingProduct` gives each message its own key, so this state never passes from one product to
 * another.
 */
type ContentProps = {
  roomId: string
  product: Product
  /** The current price isn't known yet. */
  isLoading: boolean
  /**
   * Called by the close button of the product's description.
   */
  onHide: () => void
  /** Shows why the order failed. Without a text, removes the last one. */
  onError: (message?: string) => void
  /**
   * Called once the service has confirmed the order, and not if this component is gone by then.
   */
  onOpenPayment: (order: PaymentOrder) => void
}

/**
 * `confirm` goes straight to the button without `useStyles`, so it can't use names with a `$` as
 * the others do.
 */
const blocks = {
  scrolling: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 16, paddingVertical: 16, paddingHorizontal: 16 },
  title: { marginBottom: 4, color: "$neutralColor", fontSize: "$smallFontSize" },
  line: { flexDirection: "row", justifyContent: "space-between", gap: 16 },
  text: { flexShrink: 1, color: "$darkColor", fontSize: "$middleDownFontSize", lineHeight: 20 },
  amount: { color: "$darkColor", fontSize: "$middleDownFontSize", lineHeight: 20 },
  address: { justifyContent: "center", minHeight: 40 * SCALE },
  add: { color: "$primaryColor", fontSize: "$middleDownFontSize" },
  end: { gap: 12, padding: 16, borderTopWidth: 1, borderTopColor: "$neutralLighterColor" },
  total: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  confirm: { minHeight: 50 },
} satisfies StyleBlocks
