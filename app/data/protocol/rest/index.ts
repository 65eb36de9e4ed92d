export type { HttpError, HttpPromise, HttpResponse } from "@/platform/http"
export type { ShippingAddress } from "./endpoints/products"
export { HttpClient } from "./HttpClient"
