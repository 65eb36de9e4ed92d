export { Api, type SessionEvents } from "./Api"
export type { AppointmentFilter } from "./appointments/appointmentFilter"
export { BaseUniversalLink, UniversalLink } from "./links/UniversalLink"
export type { ConfirmOrder } from "./payments/OrderMethods"
export type {
  EarningsStatisticResponse,
  TotalTransactionsHistoryResponse,
} from "./payments/PaymentMethods"
export type { ReaderPair } from "./ReaderPair"
export type { DestroyMode } from "./session/endSession"
export type { OutgoingMessage, SendingOptions } from "./session/SendingMethods"
export type { SessionOptions } from "./session/startSession"
