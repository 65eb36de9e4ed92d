import { SERVICE_TOPIC_IDS } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/**
 * Opens the form for an appointment with the other member of a direct chat, who can be a contact
 * without an account.
 */
export const openAppointment = (props: AppointmentProps): void => {
  const { users = [], viewerId, topicId, contactDirectChat } = props
  const patientId = users.find(({ id }) => id !== viewerId)?.id
  const patientContactId = contactDirectChat?.id
  if (!patientId && !patientContactId) return
  Navigation.navigate("AppointmentCreate", {
    patientId,
    patientContactId,
    doctorId: viewerId,
    topicId: topicId && SERVICE_TOPIC_IDS.includes(topicId) ? undefined : topicId,
  })
}

export type AppointmentProps = {
  /** The members of the room, who can be mentioned. */
  users?: readonly { id: string; name?: string | null }[]
  viewerId?: string
  topicId?: string
  /** The other member of a direct chat, if they are in the viewer's address book. */
  contactDirectChat?: { id: string }
}
