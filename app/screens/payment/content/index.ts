export { CONSISTENT_PAYMENT_TYPE } from "../paymentTypes"
export { Content } from "./Content"
