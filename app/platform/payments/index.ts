export { CardProvider, type PaymentParams, type WalletRequest } from "./CardProvider"
