export { PaymentSheet } from "./PaymentSheet"
