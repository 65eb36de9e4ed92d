/*
 * Finds appointments whose reminder is due, marks them as reminded and adds a notice to their
 * topic. `isDue` looks only at the dates, state and invites; the `isReminded` mark keeps a later
 * run from repeating the notice.
 */
import {
  AppointmentState,
  AppointmentStatus,
  MessageType,
} from "../../app/foundation/constants/enums.ts"
import type { Service } from "../service.ts"
import type { Appointment } from "../store/commerce.ts"
import { addNotice } from "./notices.ts"

const HOUR = 3_600_000

/** Sends the reminders that are due: 24 hours before each appointment. */
export const sendDueReminders = (service: Service): void => {
  for (const appointment of service.store.commerce.appointments.values())
    if (!appointment.isReminded && isDue(appointment)) remind(service, appointment)
}

/** An appointment that was offered later than that needs no reminder. */
const isDue = ({ appointmentDate, created, state, invites }: Appointment): boolean => {
  // For an appointment on Friday at 15:00 this is Thursday at 15:00. One created on Thursday at
  // 16:00 fails `created < time` and gets no reminder.
  const time = Date.parse(appointmentDate) - 24 * HOUR
  const isPlanned =
    state !== AppointmentState.DELETED &&
    invites.some(({ response }) => response !== AppointmentStatus.DECLINED)
  return isPlanned && Date.parse(created) < time && time <= Date.now()
}

/** Reminds both sides in their chat. */
export const remind = (service: Service, appointment: Appointment): void => {
  const { id, roomId, topicId, ownerId, appointmentDate } = appointment
  const [room, topic] = [service.store.rooms.get(roomId), service.store.topics.get(topicId)]
  // Set before the lookup result is checked, so an appointment whose chat is gone isn't tried
  // again on every run.
  appointment.isReminded = true
  if (!room || !topic) return
  // The time really left, which is less than 24 hours when the run comes late: 22 hours 40 minutes
  // give "23".
  const hours = Math.round((Date.parse(appointmentDate) - Date.now()) / HOUR)
  const content = { appointmentId: id, startTime: String(hours) }
  addNotice(service, room, topic, ownerId, MessageType.APPOINTMENT_REMINDER, content)
}
