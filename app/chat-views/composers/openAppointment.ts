import { SERVICE_TOPIC_IDS } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** With the other person of the room, whom the viewer may know from the address book alone. */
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
  /** Whom the text may mention: the people of the room. */
  users?: readonly { id: string; name?: string | null }[]
  viewerId?: string
  topicId?: string
  /** The other person of a direct chat, if the viewer's address book has them. */
  contactDirectChat?: { id: string }
}
