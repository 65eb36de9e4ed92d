export { AddProductPriceScreen } from "./AddProductPriceScreen"
