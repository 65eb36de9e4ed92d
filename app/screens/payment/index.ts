export { Payment } from "./Payment"
export type { PaymentOrder, PaymentProps, PaymentResult } from "./types"
