/*
 * Holds the texts for editing a product and for its price details. Each entry is a function that
 * is called when the text is needed, with the values for its placeholders if it has some, as
 * `findErrors` does for the price.
 */
import { text } from "@/foundation"

/**
 * The names in braces must match the keys that the callers pass. A `count` of 3 gives "up to 3
 * photos", a `count` of 1 "one photo". The price limits and the fee rates are part of the wording,
 * so they don't follow a change of the schemas or the fees.
 */
export const texts = {
  newHeadline: text("product.edit-screen.headline-new", "New product"),
  editHeadline: text("product.edit-screen.headline-edit", "Edit product"),
  gallery: text(
    "product.edit-screen.gallery",
    "{count, plural, one {Photo gallery (You can add one photo)} other {Photo gallery (You can add up to # photos)}}",
  ),
  cancel: text("product.edit-screen.cancel-button", "Cancel"),
  next: text("product.edit-screen.next-button", "Next"),
  publish: text("product.edit-screen.publish-button", "Publish"),
  leaveQuestion: text("product.cancelAddedProduct", "Cancel product creation?"),
  totalAmount: text("product.details-screen.totalAmount", "Total amount"),
  estimatedFeePerUnit: text("product.details-screen.estimatedFeePerUnit", "Estimated fee per unit"),
  feePerUnit: text("product.details-screen.feePerUnit", "Fee per unit"),
  cardFee: text("product.details-screen.approxFee", "Approx. CC Fee (2.9% + 30¢)"),
  platformFee: text("product.details-screen.pelnoFee", "Pelno fee (12%)"),
  tax: text("product.details-screen.taxFeeTotal", "VAT"),
  priceError: text(
    "product.details-screen.errorPrice",
    "Your price must be between {currency}1.50 and {currency}999—our system can’t process anything outside of that range.",
  ),
  quantityError: text("product.details-screen.errorQuantity", "Incorrect Available quantity"),
  taxFeeError: text("product.details-screen.taxFeeError", "Tax Fee error"),
}
