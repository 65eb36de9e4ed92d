export { ProductScreen } from "./ProductScreen"
export type { ProductValues } from "./productValues"
