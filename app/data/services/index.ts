export { Api, type SessionEvents } from "./Api"
export type { AppointmentFilter } from "./appointments/appointmentFilter"
export type { ReadContact } from "./contacts/castContacts"
export { BaseUniversalLink, UniversalLink } from "./links/UniversalLink"
export type { ConfirmOrder } from "./payments/OrderMethods"
export type {
  EarningsStatisticResponse,
  TotalTransactionsHistoryResponse,
} from "./payments/PaymentMethods"
export type { ReaderPair } from "./ReaderPair"
export type { ReactionToggle } from "./reactions/ReactionsMethods"
export type { DestroyMode } from "./session/endSession"
export type { OutgoingMessage, SendingOptions } from "./session/SendingMethods"
export type { SessionOptions } from "./session/startSession"
export type { LockTopic, NewTopic } from "./topics/TopicChanges"
export type { StoredAccountsMap } from "./users/StoredAccounts"
export type { GetMyPeople, InviteUsersByIds, MyPeopleResponse } from "./users/UserRelations"
export type { UpdateUserLinkAlias } from "./users/ViewerProfile"
