export { Header } from "./Header"
export { PaidLike } from "./PaidLike"
export { usePrice } from "./usePrice"
