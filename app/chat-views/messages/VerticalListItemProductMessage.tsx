/*
 * Puts the available quantity below a product's description. All props except `product` go on to
 * `ShowMore`, with a length limit that is set here and that callers can't pass.
 */
import { View } from "react-native"
import type { Product } from "@/data/protocol"
import { common, MAX_SHOW_PRODUCT_DESCRIPTION_LENGTH } from "@/foundation"
import { ShowMore, type ShowMoreProps, type StyleBlocks, Text, useStyles } from "@/ui"

/** The description of a product and the available quantity. */
export const VerticalListItemProductMessage = ({
  product,
  ...description
}: Omit<ShowMoreProps, "maxLength"> & { product: Product }) => {
  const [styles] = useStyles([blocks])
  // The test is for a number, not for a truthy value, so a quantity of 0 is shown, while null or
  // undefined leaves the line out.
  return (
    <View style={styles.box}>
      <ShowMore {...description} maxLength={MAX_SHOW_PRODUCT_DESCRIPTION_LENGTH} />
      {typeof product.quantity === "number" && (
        <Text style={styles.quantity}>
          {`${common.availableQuantity()}: `}
          <Text style={styles.number}>{product.quantity}</Text>
        </Text>
      )}
    </View>
  )
}

const blocks = {
  box: { gap: 6 },
  quantity: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  number: { color: "$secondaryColor", fontWeight: "bold" },
} satisfies StyleBlocks
