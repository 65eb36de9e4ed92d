export type { ShippingAddress } from "./endpoints/products"
export { HttpClient } from "./HttpClient"
