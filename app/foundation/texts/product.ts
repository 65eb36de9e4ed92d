/*
 * Builds the labels for the details of a product, such as price, quantity, shipping and taxes.
 */
import { text } from "./text"

/**
 * No default has a placeholder, so the entries are called without arguments, as in
 * `product.price()`.
 */
export const product = {
  name: text("product.name", "Product name"),
  description: text("product.description", "Description"),
  price: text("product.price", "Price"),
  quantity: text("product.quantity", "Available quantity"),
  noQuantityLimit: text("product.no-quantity-limit", "No quantity limit"),
  shippingDescription: text("product.shipping-description", "Shipping description"),
  shippingPrice: text("product.shipping-price", "Shipping price"),
  taxes: text("product.taxes", "Taxes"),
  taxCode: text("product.tax-code", "AX Code"),
  taxFee: text("product.tax-fee", "VAT"),
}
