export { CONSISTENT_PAYMENT_TYPE } from "../paymentTypes"
export { Content } from "./Content"
export { CARDS_ICONS } from "./useMethods"
