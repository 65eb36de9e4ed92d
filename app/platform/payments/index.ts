export { CardProvider, type PaymentParams } from "./CardProvider"
