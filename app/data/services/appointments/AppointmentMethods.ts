import type { Appointment, AppointmentInvite, HttpClient } from "@/data/protocol"
import { type AppointmentStatus, EventTypes } from "@/foundation"
import { Analytics, ignoreUnreachable } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { type HttpResponse, TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { sendInTurn } from "../sendInTurn"
import { storeReply } from "../storeReply"
import { beginAppointments } from "../synchronisation/marks"
import { oneAtATime } from "../synchronisation/oneAtATime"
import { type AppointmentFilter, toAppointmentQuery } from "./appointmentFilter"
import { beginAnswer } from "./beginAnswer"
import { hasLaterUnpaid, type InviteChanges, markDeleted, updateInvite } from "./chains"

type NewAppointment = Parameters<HttpClient["createAppointment"]>[0]

/** Appointments that one user offers to another. A repeated appointment is a chain of them. */
export class AppointmentMethods {
  /** The reply contains all appointments of the chain. */
  createAppointment(
    this: Api,
    appointment: NewAppointment,
  ): ReturnType<HttpClient["createAppointment"]> {
    const store = beginAnswer(this.db)
    return storeReply(this.http.createAppointment(appointment), ({ data }) => {
      Analytics.logEvent(EventTypes.APPOINTMENT_CREATED, { topicId: appointment.topicId })
      store(data)
    })
  }

  /** Finds the first of the appointments that the request has created since then. */
  async findCreatedAppointment(
    this: Api,
    { appointmentDates, details, price, invites: [wanted] }: NewAppointment,
    since: Date,
  ): Promise<{ id: string; roomId: string; topicId?: string } | undefined> {
    await this.syncAppointments()
    const fromDate = new Date(appointmentDates[0]!)
    const isWanted = ({ invitedUserId, invitedUserPhone }: AppointmentInvite) =>
      invitedUserId
        ? invitedUserId === wanted?.invitedUserId
        : invitedUserPhone === wanted?.invitedUserPhone
    return this.getAppointments({ fromDate })[0]
      ?.snapshot()
      .find(
        (one) =>
          one.ownerId === this.currentUser?.id &&
          one.appointmentDate.getTime() === fromDate.getTime() &&
          (one.created ?? since) >= since &&
          one.details === details &&
          (one.price ?? undefined) === price &&
          one.invites.some(isWanted),
      )
  }

  /** Fetches the appointments that have changed since the last time. */
  syncAppointments(this: Api): Promise<Awaited<ReturnType<HttpClient["syncAppointments"]>>> {
    const { db, currentUser } = this
    return oneAtATime(db, "appointments", async () => {
      const { since, complete } = await beginAppointments(currentUser?.id ?? "")
      const store = beginAnswer(db)
      const reply = await this.http.syncAppointments(since)
      store(reply.data.content)
      await complete()
      this.fetchAppointmentPeople()
      return reply
    })
  }

  /** Without a network, the calendar can only name people who are stored. */
  fetchAppointmentPeople(this: Api): void {
    const appointments = this.getAppointments()[0]!.snapshot()
    const people = appointments.flatMap(({ ownerId, invites }) => [
      ownerId,
      ...invites.flatMap(({ invitedUserId }) => invitedUserId ?? []),
    ])
    const [, fetchMissing] = this.getUsers({ ids: [...new Set(people)] })
    fetchMissing?.().catch(ignoreUnreachable("fetch the people of the appointments"))
  }

  /** Latest first. */
  getAppointments(this: Api, filter: AppointmentFilter = {}): ReaderPair<Results<Appointment>> {
    return [this.db.getCollection("Appointment").filtered(...toAppointmentQuery(filter))]
  }

  /** With a `chainId`, the request fetches all appointments of the chain. */
  getAppointment(
    this: Api,
    { id, chainId }: { id?: string | null; chainId?: string | null },
  ): ReaderPair<Appointment, ReturnType<HttpClient["getAppointment"]>> {
    if (!id && !chainId) return []
    const { db } = this
    const appointment = id ? db.getById("Appointment", id) : undefined
    if (appointment && !chainId) return [appointment]
    const fetch = () => {
      const store = beginAnswer(db)
      return storeReply(
        this.http.getAppointment({
          chainId: chainId || undefined,
          appointmentId: id || undefined,
        }),
        ({ data }) => store(data.content),
      )
    }
    return [appointment, fetch]
  }

  /** Whether answers and deletions can include later appointments of the same chain. */
  hasLaterAppointments(this: Api, id: string): boolean {
    return hasLaterUnpaid(this.db, id)
  }

  getAppointmentInvite(this: Api, { id }: { id?: string | null }): ReaderPair<AppointmentInvite> {
    return id ? [this.db.getById("AppointmentInvite", id)] : []
  }

  /** With a `chainId`, the later unpaid appointments of the chain are changed too. */
  updateAppointmentInvite(this: Api, invite: InviteChanges, chainId?: string): void {
    if (this.db.getById("AppointmentInvite", invite.id)) updateInvite(this.db, invite, chainId)
    // The appointment itself is still on its way.
    else this.syncAppointments().catch(ignoreUnreachable("fetch the appointments"))
  }

  /**
   * Sends one answer after the other: on a slow connection, an earlier answer could otherwise replace a
   * later one, also to another appointment of the chain.
   */
  respondToAppointmentInvite(
    this: Api,
    answer: { inviteId: string; response: AppointmentStatus; chainId?: string },
  ): Promise<HttpResponse> {
    const { db, http } = this
    const { inviteId: id, response, chainId } = answer
    return sendInTurn(this, `appointments.${this.currentUser?.id}`, async () => {
      const reply = await within(TIME_TO_ANSWER, http.respondToAppointmentInvite(answer))
      updateInvite(db, { id, response }, chainId)
      return reply
    })
  }

  /** With `isChain`, the later unpaid appointments of its chain are deleted too. */
  deleteAppointmentEntry(this: Api, id: string, isChain: boolean): void {
    if (this.db.getById("Appointment", id)) markDeleted(this.db, id, isChain)
    // The appointment itself is still on its way.
    else this.syncAppointments().catch(ignoreUnreachable("fetch the appointments"))
  }

  deleteAppointment(
    this: Api,
    appointment: { id: string; deleteAll: boolean },
  ): ReturnType<HttpClient["deleteAppointment"]> {
    const { db } = this
    return storeReply(this.http.deleteAppointment(appointment), () =>
      markDeleted(db, appointment.id, appointment.deleteAll),
    )
  }

  /** No screen uses this. */
  getAppointmentsTransactionsHistory(
    this: Api,
    page: { page?: number; size?: number },
  ): ReturnType<HttpClient["getAppointmentsTransactionsHistory"]> {
    return this.http.getAppointmentsTransactionsHistory(page)
  }
}
