import type { Appointment, AppointmentInvite, HttpClient, RecordValues } from "@/data/protocol"
import type { AppointmentStatus } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import type { AppointmentFilter } from "./appointmentFilter"

/** Paid appointments of the medical edition, single ones and chains that repeat. */
export class AppointmentMethods {
  createAppointment(
    this: Api,
    _appointment: Parameters<HttpClient["createAppointment"]>[0],
  ): ReturnType<HttpClient["createAppointment"]> {
    throw new Error("not built")
  }

  /** Brings what changed since the last time. */
  syncAppointments(this: Api): Promise<unknown> {
    throw new Error("not built")
  }

  /** Latest first. */
  getAppointments(this: Api, _filter: AppointmentFilter): ReaderPair<Results<Appointment>> {
    throw new Error("not built")
  }

  /** With a `chainId`, the request brings the whole chain. */
  getAppointment(
    this: Api,
    _appointment: { id?: string | null; chainId?: string | null },
  ): ReaderPair<Appointment, ReturnType<HttpClient["getAppointment"]>> {
    throw new Error("not built")
  }

  getAppointmentInvite(this: Api, _invite: { id?: string | null }): ReaderPair<AppointmentInvite> {
    throw new Error("not built")
  }

  /** With a `chainId`, also in the later appointments of the chain that are not paid. */
  updateAppointmentInvite(
    this: Api,
    _invite: RecordValues<AppointmentInvite>,
    _chainId?: unknown,
  ): void {
    throw new Error("not built")
  }

  respondToAppointmentInvite(
    this: Api,
    _answer: { inviteId: string; response: AppointmentStatus; chainId?: string },
  ): ReturnType<HttpClient["respondToAppointmentInvite"]> {
    throw new Error("not built")
  }

  /** `isChain`: with the later appointments of its chain that are not paid. */
  deleteAppointmentEntry(this: Api, _id: string, _isChain: boolean): void {
    throw new Error("not built")
  }

  deleteAppointment(
    this: Api,
    _appointment: { id: string; deleteAll: boolean },
  ): ReturnType<HttpClient["deleteAppointment"]> {
    throw new Error("not built")
  }

  getAppointmentsTransactionsHistory(
    this: Api,
    page: { page?: number; size?: number },
  ): ReturnType<HttpClient["getAppointmentsTransactionsHistory"]> {
    return this.http.getAppointmentsTransactionsHistory(page)
  }
}
