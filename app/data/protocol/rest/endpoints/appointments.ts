import { convertObjectToQueryString } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformAppointmentResponse,
  transformAppointmentsResponse,
  transformAppointmentsTransactionsHistoryResponse,
  transformPatientResponse,
  transformPatientsResponse,
} from "../replyTransforms"
import { version2 } from "../version2"
import type { Fields } from "./Fields"

/** The medical edition: appointments, patients and suggested answers. */
export const appointmentEndpoints = (http: Http) => ({
  /** Gives all appointments that a repeated one consists of. */
  createAppointment: (data: Fields) =>
    http.post("/appointments", data, { ...version2, ...transformAppointmentResponse }),

  syncAppointments: (modified: string | Date) =>
    http.post("/appointments/sync?size=10000", { modified }, transformAppointmentsResponse),

  getAppointment: (params: { chainId?: string; appointmentId?: string }) =>
    http.get(
      `/appointments${convertObjectToQueryString(params)}`,
      {},
      transformAppointmentsResponse,
    ),

  respondToAppointmentInvite: (data: Fields) => http.post("/appointments/responses", data),

  deleteAppointment: (data: Fields) => http.delete("/appointments", data, version2),

  getAppointmentsTransactionsHistory: ({ page, size }: { page?: number; size?: number }) =>
    http.get(
      `/payments/appointments/statistic${convertObjectToQueryString({ page, size })}`,
      {},
      transformAppointmentsTransactionsHistoryResponse,
    ),

  syncPatients: (data: Since) =>
    http.post("/medical-records/sync", data, transformPatientsResponse),

  getPatient: (id: string) => http.get(path`/medical-records/${id}`, {}, transformPatientResponse),

  syncSuggestedMessages: (data: Since) => http.post("/suggested-messages/sync", data),
})

type Since = { modified?: string | Date }
