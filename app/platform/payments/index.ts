export { APButton, type APButtonProps } from "./APButton"
export { CardProvider, type PaymentParams } from "./CardProvider"
export { type CardNumberCheck, cardChecks } from "./cardChecks"
