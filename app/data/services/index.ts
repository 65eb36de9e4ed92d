export {
  Api,
  type BackgroundFailure,
  type LeftRoom,
  type SessionEvents,
} from "./Api"
export type { AppointmentFilter } from "./appointments/appointmentFilter"
export type { AttachedFile, AttachmentDownload } from "./attachments/AttachmentsMethods"
export { describeAttachment, withCopy } from "./attachments/describeAttachment"
export type { ReadContact } from "./contacts/castContacts"
export type { Transfer } from "./files/transfers"
export { findAddress } from "./links/findAddress"
export { BaseUniversalLink, UniversalLink } from "./links/UniversalLink"
export { findCurrent } from "./messages/findCurrent"
export { type NotificationRequest, Notificator } from "./notifications/Notificator"
export { registerDevice } from "./notifications/registerDevice"
export type { ConfirmOrder } from "./payments/OrderMethods"
export type { Receipt } from "./payments/openPayments"
export type {
  EarningsStatisticResponse,
  TotalTransactionsHistoryResponse,
} from "./payments/PaymentMethods"
export type { ReaderPair } from "./ReaderPair"
export type { ReactionToggle } from "./reactions/ReactionsMethods"
export type { DiscoverableRoom, PublicRoom } from "./rooms/types"
export { chooseTopic, type TopicChoice } from "./sending/chooseTopic"
export { isSameVersion } from "./sending/corrections"
export { type Conversation, findDraftOf, findDrafts, findEdited } from "./sending/drafts"
export type { OutgoingMessage } from "./sending/types"
export type { DestroyMode } from "./session/endSession"
export { findObstacle, type Obstacle } from "./session/findObstacle"
export type { SessionOptions } from "./session/startSession"
export type { LockTopic, NewTopic } from "./topics/TopicChanges"
export type { StoredAccountsMap } from "./users/StoredAccounts"
export type { GetMyPeople, InviteUsersByIds, MyPeopleResponse } from "./users/UserRelations"
export type { UpdateUserLinkAlias } from "./users/ViewerProfile"
