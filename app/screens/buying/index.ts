export { BuyingProduct } from "./BuyingProduct"
