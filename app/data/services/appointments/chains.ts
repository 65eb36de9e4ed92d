/*
 * Applies answers and deletions to the local records of one appointment or of the rest of its
 * chain. The chain functions share one query, which starts at the date of the given appointment
 * and keeps those with at least one invite that is not PAID.
 */
import type { Appointment, AppointmentInvite, DatabaseClient, RecordValues } from "@/data/protocol"
import { AppointmentPaymentState, AppointmentState } from "@/foundation"
import type { Results } from "@/platform/database"
import { toAppointmentQuery } from "./appointmentFilter"

export type InviteChanges = RecordValues<AppointmentInvite> & { id: string }

/** Without a chain, only one appointment is changed. */
export const updateInvite = (
  db: DatabaseClient,
  invite: InviteChanges,
  chainId?: string | null,
): void => {
  // This path saves without looking the invite up; the chain path below does nothing if the invite
  // or its appointment is not stored.
  if (!chainId) {
    db.safeSave("AppointmentInvite", invite)
    return
  }
  db.safeBulkSave(() => {
    const stored = db.getById("AppointmentInvite", invite.id)
    const appointment = stored && db.getById("Appointment", stored.appointmentId)
    if (!appointment) return
    // Copied into an array first, because the query result is live and saving could change which
    // appointments match.
    const later = [...laterUnpaid(db, appointment, chainId)]
      .flatMap(({ invites }) => invites)
      .filter(({ invitedUserId }) => invitedUserId === stored.invitedUserId)
      .map(({ id, appointmentId }) => ({ ...invite, id, appointmentId }))
    // `invite` is added separately, so it is saved even if its own appointment is paid and
    // therefore not in `later`.
    db.saveHandler("AppointmentInvite", [...later, invite])
  })
}

/** With `isChain`, the later appointments of its chain are deleted too, except for paid ones. */
export const markDeleted = (db: DatabaseClient, id: string, isChain: boolean): void =>
  db.safeBulkSave(() => {
    const appointment = db.getById("Appointment", id)
    if (!appointment) return
    if (!isChain || !appointment.chainId) appointment.state = AppointmentState.DELETED
    else laterUnpaid(db, appointment, appointment.chainId).update("state", AppointmentState.DELETED)
  })

export const hasLaterUnpaid = (db: DatabaseClient, id: string): boolean => {
  const appointment = db.getById("Appointment", id)
  if (!appointment?.chainId) return false
  // For an unpaid appointment, the result includes the appointment itself: a length of 1 means
  // that nothing later is left.
  return laterUnpaid(db, appointment, appointment.chainId).length > 1
}

/** This appointment and the later ones of its chain, except for paid ones. */
const laterUnpaid = (
  db: DatabaseClient,
  { appointmentDate }: Appointment,
  chainId: string,
): Results<Appointment> =>
  db.getCollection("Appointment").filtered(
    ...toAppointmentQuery({
      chainId,
      fromDate: appointmentDate,
      paymentState: AppointmentPaymentState.PAID,
      conditionInvite: { paymentState: "!=" },
    }),
  )
