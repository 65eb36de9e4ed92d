/*
 * Turns the ids given to the form into one `Patient`, with the name to show and the invite to
 * send. A loaded user wins over a contact, and a contact over a bare number.
 */
import { useGetContact, useGetUser } from "@/data/hooks"
import type { AppointmentInvite, RecordValues } from "@/data/protocol"

/** The invited person: a user, an entry of the address book, or just a phone number. */
export const usePatient = ({
  patientId,
  patientContactId = "",
}: {
  patientId?: string
  patientContactId?: string
}): Patient | undefined => {
  const { data: user } = useGetUser({ id: patientId, force: true })
  const { data: contact } = useGetContact({ id: patientContactId })
  if (user) {
    const { id, avatar, recipient } = user
    const name = nameOf(user)
    const invite = { invitedUserPhone: recipient, invitedUserId: id, directRoomName: name }
    return { name, avatar, invite }
  }
  const isPhone = patientContactId.startsWith("+")
  // Also the result while a contact is still loading, so callers must cope with undefined.
  if (!contact && !isPhone) return undefined
  const phone = isPhone ? patientContactId : (contact?.phones[0] ?? "")
  const name = contact?.name ?? phone
  return {
    name,
    avatar: contact?.avatar,
    phone,
    invite: { invitedUserPhone: phone, directRoomName: name },
  }
}

export type Patient = {
  name: string
  avatar?: string | null
  /** Only set if the invited person has no account. */
  phone?: string
  invite: RecordValues<AppointmentInvite> & { directRoomName: string }
}

/**
 * An empty `name` counts as missing too. First name "Ann" without a last name gives "Ann", with no
 * trailing blank.
 */
export const nameOf = ({ name, firstName, lastName }: Named): string =>
  name || [firstName, lastName].filter(Boolean).join(" ")

type Named = { name?: string | null; firstName?: string | null; lastName?: string | null }
