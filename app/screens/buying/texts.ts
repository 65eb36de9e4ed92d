/*
 * Labels for ordering a product and for its address form, each made by `text` from a dotted key
 * and an English wording. That wording need not be what appears: in English, the browser test
 * finds the state field as "State/Province/Region".
 */
import { text } from "@/foundation"

export const texts = {
  shippingMethod: text("buyingProduct.content.shippingMethod", "Shipping method"),
  shippingAddress: text("buyingProduct.content.shippingAddress", "Shipping Address"),
  addAddress: text("buyingProduct.content.addAddress", "Add address"),
  totalAmount: text("buyingProduct.content.totalAmount", "Total amount"),
  confirmOrder: text("buyingProduct.content.confirmOrder", "Confirm order"),
  streetAddress: text("buyingProduct.address.streetAddress", "Street address"),
  apartment: text("buyingProduct.address.apartment", "Apartment"),
  city: text("buyingProduct.address.city", "City"),
  state: text("buyingProduct.address.state", "State, Province, Region"),
  phoneNumber: text("buyingProduct.address.phoneNumber", "Phone number (optional)"),
  email: text("buyingProduct.address.email", "Email"),
}
