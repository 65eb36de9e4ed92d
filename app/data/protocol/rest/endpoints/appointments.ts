import {
  type AppointmentRepeatType,
  type AppointmentStatus,
  type Currency,
  convertObjectToQueryString,
} from "@/foundation"
import type { Http } from "@/platform/http"
import type { AppointmentInvite, RecordValues } from "../../database"
import { path } from "../path"
import {
  transformAppointmentResponse,
  transformAppointmentsResponse,
  transformAppointmentsTransactionsHistoryResponse,
  transformPatientResponse,
  transformPatientsResponse,
} from "../replyTransforms"
import { version2 } from "../version2"

/** Appointments, and the patients and suggested answers of the medical edition. */
export const appointmentEndpoints = (http: Http) => ({
  /** The reply contains all appointments of the chain. */
  createAppointment: (appointment: NewAppointment) =>
    http.post("/appointments", appointment, { ...version2, ...transformAppointmentResponse }),

  syncAppointments: (modified: string | Date) =>
    http.post(
      "/appointments/sync?size=10000",
      { modified },
      { ...transformAppointmentsResponse, isRepeatable: true },
    ),

  getAppointment: (params: { chainId?: string; appointmentId?: string }) =>
    http.get(
      `/appointments${convertObjectToQueryString(params)}`,
      {},
      transformAppointmentsResponse,
    ),

  respondToAppointmentInvite: (answer: AppointmentAnswer) =>
    http.post("/appointments/responses", answer),

  deleteAppointment: (appointment: { id: string; deleteAll: boolean }) =>
    http.delete("/appointments", appointment, version2),

  getAppointmentsTransactionsHistory: ({ page, size }: { page?: number; size?: number }) =>
    http.get(
      `/payments/appointments/statistic${convertObjectToQueryString({ page, size })}`,
      {},
      transformAppointmentsTransactionsHistoryResponse,
    ),

  syncPatients: (data: Since) =>
    http.post("/medical-records/sync", data, { ...transformPatientsResponse, isRepeatable: true }),

  getPatient: (id: string) => http.get(path`/medical-records/${id}`, {}, transformPatientResponse),

  syncSuggestedMessages: (data: Since) =>
    http.post("/suggested-messages/sync", data, { isRepeatable: true }),
})

type NewAppointment = {
  ownerId: string
  topicId?: string
  title: string
  details: string
  price?: number
  currency?: Currency
  /** The invited user pays the fees on top of the price. */
  isPatientFee?: boolean
  repeatType: AppointmentRepeatType
  /** ISO 8601, one for each appointment of the chain. */
  appointmentDates: string[]
  /** The time slot of the first appointment. Absent if only the day is known. */
  since?: string
  till?: string
  invites: (RecordValues<AppointmentInvite> & { directRoomName?: string })[]
}

type AppointmentAnswer = { inviteId: string; response: AppointmentStatus; chainId?: string }

type Since = { modified?: string | Date }
