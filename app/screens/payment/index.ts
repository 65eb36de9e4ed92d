export { PaidLike as PaymentPriceList, usePrice } from "./header"
export type { AmountEntry } from "./input"
export { Payment } from "./Payment"
export type { PaymentOrder, PaymentProps, PaymentResult } from "./types"
