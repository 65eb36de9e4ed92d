/*
 * Merges the operation groups into one base class and adds the HTTP client through which their
 * methods send requests. Because the groups share one object, a method reaches the others through
 * `this`: `syncAppointments` sends with `this.http`, and `fetchAppointmentPeople` then calls
 * `this.getUsers`, which `AppointmentMethods` does not define itself.
 */
import type { HttpClient } from "@/data/protocol"
import { combineClasses } from "@/foundation"
import { AppointmentMethods } from "./appointments/AppointmentMethods"
import { AttachmentsMethods } from "./attachments/AttachmentsMethods"
import { ContactsMethods } from "./contacts/ContactsMethods"
import { FilesMethods } from "./files/FilesMethods"
import { InvitationsMethods } from "./invitations/InvitationsMethods"
import { LinksMethods } from "./links/LinksMethods"
import { MessagesMethods } from "./messages/MessagesMethods"
import { MonetizationMethods } from "./monetization/MonetizationMethods"
import { RedEnvelopesMethods } from "./monetization/RedEnvelopesMethods"
import { OrderMethods } from "./payments/OrderMethods"
import { PaymentMethods } from "./payments/PaymentMethods"
import { NotificationsPreferencesMethods } from "./preferences/NotificationsPreferencesMethods"
import { ProductsMethods } from "./products/ProductsMethods"
import { ReactionsMethods } from "./reactions/ReactionsMethods"
import { RoomsMethods } from "./rooms/RoomsMethods"
import { SearchHistoryMethods } from "./searchHistory/SearchHistoryMethods"
import { SendingMethods } from "./sending/SendingMethods"
import { AccountMethods } from "./session/AccountMethods"
import { SessionMethods } from "./session/SessionMethods"
import { SynchronisationMethods } from "./synchronisation/SynchronisationMethods"
import { TopicsMethods } from "./topics/TopicsMethods"
import { UsersMethods } from "./users/UsersMethods"
import { VersionMethods } from "./version/VersionMethods"

/**
 * A new group has to be listed here, or its operations don't become part of `ApiMethods`. `as
 * const` keeps a tuple with the type of each class; a plain array would have one union as its
 * element type.
 */
const GROUPS = [
  AttachmentsMethods,
  ContactsMethods,
  FilesMethods,
  InvitationsMethods,
  LinksMethods,
  MessagesMethods,
  MonetizationMethods,
  NotificationsPreferencesMethods,
  ReactionsMethods,
  RedEnvelopesMethods,
  RoomsMethods,
  TopicsMethods,
  UsersMethods,
  PaymentMethods,
  VersionMethods,
  SearchHistoryMethods,
  ProductsMethods,
  OrderMethods,
  AppointmentMethods,
  SessionMethods,
  AccountMethods,
  SynchronisationMethods,
  SendingMethods,
] as const

/**
 * The operations of all groups. Each operation declares `this: Api`, so it can call the operations
 * of the other groups.
 */
export class ApiMethods extends combineClasses(GROUPS) {
  /**
   * `http` is assigned after `super()` returns, so nothing that runs during `super()` can read it,
   * only methods called later.
   */
  constructor(readonly http: HttpClient) {
    super()
  }
}
