/*
 * Lays out a product as pictures with an availability mark, then name, description, price and buy
 * button. The mark and the buy button share one set of props, so they look, act and get disabled
 * alike. The purchase goes through guestHandler before it reaches the caller's callback, which
 * receives the whole message.
 */
import type { ReactNode } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { useGuestHandler } from "@/data/hooks"
import type { Message, Product } from "@/data/protocol"
import { common, currencyFormat, SCALE } from "@/foundation"
import { Button, type StyleBlocks, Text, useStyles } from "@/ui"
import { VerticalListItemSlideAttachments } from "./VerticalListItemSlideAttachments"

/** A product of the room's shop, with pictures, description, price and a button to buy it. */
export const ProductCard = ({
  message,
  product,
  isBuyDisabled,
  isNamed,
  onPressBuyProduct,
  onLongPressItem,
  children,
}: ProductCardProps) => {
  const [styles] = useStyles([blocks])
  const { guestHandler } = useGuestHandler()
  // Without attachments, the pictures and the mark over them are both left out, so the sold or
  // available text doesn't appear either.
  const { name, price, currency, quantity, attachments } = product
  // The quantity changes just the title of the mark: 0 reads as sold, anything else as available.
  // Whether a press works depends on isBuyDisabled, so the caller has to decide that.
  const buy = {
    ...LOOK,
    disabled: isBuyDisabled,
    onPress: guestHandler(() => onPressBuyProduct?.(message)),
  }
  return (
    <>
      {attachments?.length ? (
        <View>
          <VerticalListItemSlideAttachments
            attachments={attachments}
            onLongPressItem={onLongPressItem}
            messageId={message.id}
            roomId={message.roomId}
          />
          <Button
            {...buy}
            // Does the same as the button below.
            aria-hidden
            tabIndex={-1}
            containerStyle={blocks.mark}
            title={quantity === 0 ? common.sold() : common.available()}
          />
        </View>
      ) : null}
      <View style={styles.texts}>
        {name ? (
          <Text aria-hidden={isNamed} style={styles.name}>
            {name}
          </Text>
        ) : null}
        {children}
        <View style={styles.priceLine}>
          <Text aria-hidden={isNamed} style={styles.price}>
            {currencyFormat(price, currency)}
          </Text>
          <Button {...buy} title={common.buy()} testID="buy_button" />
        </View>
      </View>
    </>
  )
}

/**
 * The row's name and isNamed belong together: if isNamed is true while the row doesn't read out
 * the name and price, a screen reader user misses them.
 */
type ProductCardProps = {
  message: Message
  product: Product
  isBuyDisabled: boolean
  /** Screen readers read the name and the price as part of the row's name. */
  isNamed: boolean
  onPressBuyProduct?: (message: Message) => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  /** The description. */
  children: ReactNode
}

/**
 * The mark is positioned against the view around the pictures, so it lies over their top left
 * corner and takes no space in the layout.
 */
const blocks = {
  mark: { position: "absolute", top: 10, left: 10 },
  texts: { gap: 8, padding: 12 },
  name: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "800" },
  priceLine: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 8,
  },
  price: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  button: {
    minHeight: 30 * SCALE,
    paddingVertical: 4,
    paddingHorizontal: 16,
    borderWidth: 0,
    borderRadius: 15 * SCALE,
    backgroundColor: "$primaryColor",
  },
  disabledButton: { backgroundColor: "$neutralLighterColor" },
  title: { color: "#fff", fontSize: "$smallFontSize", textTransform: "uppercase" },
} satisfies StyleBlocks

/**
 * Reads blocks while the module loads, so it must stay below it. The title has the same style when
 * disabled, which leaves the background to show the difference.
 */
const LOOK = {
  type: "outline",
  buttonStyle: blocks.button,
  disabledStyle: blocks.disabledButton,
  titleStyle: blocks.title,
  disabledTitleStyle: blocks.title,
} as const
