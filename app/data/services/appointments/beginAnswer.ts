import type { Appointment, DatabaseClient, RecordValues } from "@/data/protocol"
import { StoredBefore } from "../synchronisation/StoredBefore"

/**
 * Call this before fetching appointments. The returned function stores them. It doesn't undo answers
 * and deletions that have arrived since the request was sent.
 */
export const beginAnswer = (db: DatabaseClient) => {
  const appointments = new StoredBefore(db, "Appointment")
  const knownInvites = new StoredBefore(db, "AppointmentInvite")
  return (received: readonly RecordValues<Appointment>[] = []): void =>
    db.safeSave(
      "Appointment",
      received.flatMap((appointment) => {
        const invites = appointment.invites?.map(
          (invite) => knownInvites.selectCurrent(invite) ?? { id: invite.id },
        )
        return appointments.selectCurrent({ ...appointment, invites }) ?? []
      }),
    )
}
