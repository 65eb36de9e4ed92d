import {
  AppointmentPaymentState,
  AppointmentRepeatType,
  AppointmentState,
  AppointmentStatus,
  Currency,
  EventContentType,
  EventType,
  MessageType,
  RoomType,
  UserType,
} from "../../app/foundation/constants/enums.ts"
import { findTopicOrFirst } from "../actions/find.ts"
import { addNotice } from "../actions/notices.ts"
import { roundMoney } from "../actions/payments.ts"
import { createRoom } from "../actions/rooms.ts"
import { asFields, asId, asList, asNumber, asText, asTexts, type Fields } from "../http/fields.ts"
import { badRequest, forbidden, notFound } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import { demand, write } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Appointment, AppointmentInvite } from "../store/commerce.ts"
import type { Account, Room, Topic } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"

/**
 * Appointments of the medical edition: doctors invite patients to one date or to a chain of dates.
 */
export const appointments: Endpoints = {
  "POST /v2/appointments": ({ service, account, body }) => {
    const { store } = service
    if (account.type !== UserType.DOCTOR) throw forbidden("Only doctors may do this")
    if (asId(body.ownerId) !== account.id) throw forbidden("These are another doctor's hours")
    const patient = findPatient(store, body.invites)
    const dates = asTexts(body.appointmentDates).filter((date) => Date.parse(date))
    if (!dates.length) throw badRequest("An appointment needs a date")

    const room = createRoom(service, account, RoomType.DIRECT, { contacts: [String(patient.id)] })
    const topic = findTopicOrFirst(store, room, undefined)
    demand(write, { store, account, room, topic })
    const chainId = dates.length > 1 ? `chain-${store.nextId()}` : undefined
    const chain = dates.map((date) =>
      addAppointment(store, account, patient, { room, topic, body, chainId, date }),
    )
    const content = { appointmentId: chain[0]!.id, chainId }
    addNotice(service, room, topic, account.id, MessageType.APPOINTMENT, content)
    return chain.map(toResponse)
  },

  "GET /v1/appointments": ({ service: { store }, account, query }) => {
    const [id, chainId] = [query.get("appointmentId"), query.get("chainId")]
    const found = appointmentsOf(store, account).filter((one) =>
      chainId ? one.chainId === chainId : one.id === asId(id),
    )
    return { content: found.map(toResponse) }
  },

  "POST /v1/appointments/sync": ({ service: { store }, account, body }) => ({
    content: appointmentsOf(store, account)
      .filter(({ modified }) => modified > asText(body.modified))
      .map(toResponse),
  }),

  /** With a `chainId`, the answer also applies to the later unpaid appointments of the chain. */
  "POST /v1/appointments/responses": ({ service, account, body }) => {
    const answered = appointmentsOf(service.store, account).find(({ invites }) =>
      invites.some(({ id }) => id === asId(body.inviteId)),
    )
    const invite = answered?.invites.find(({ id }) => id === asId(body.inviteId))
    if (!answered || invite?.invitedUserId !== account.id) throw notFound("Invite")
    const response = Object.values(AppointmentStatus).find((one) => one === body.response)
    if (!response) throw badRequest("Accept or decline")
    if (invite.paymentState === AppointmentPaymentState.PAID) throw badRequest("This one is paid")

    const isChain = answered.chainId !== undefined && body.chainId === answered.chainId
    for (const appointment of isChain ? laterUnpaid(service.store, answered) : [answered]) {
      for (const one of appointment.invites)
        if (one.invitedUserId === account.id) one.response = response
      appointment.modified = now()
    }
    service.connections.tell([answered.ownerId, account.id], () => ({
      event: EventType.APPOINTMENT_RESPONSE_CHANGED,
      contentType: EventContentType.APPOINTMENT_RESPONSE,
      data: { inviteId: invite.id, response, ...(isChain && { chainId: answered.chainId }) },
    }))
  },

  "DELETE /v2/appointments": ({ service, account, body }) => {
    const appointment = service.store.commerce.appointments.get(asId(body.id))
    if (appointment?.ownerId !== account.id) throw notFound("Appointment")
    const isChain = body.deleteAll === true && appointment.chainId !== undefined
    if (!isChain && !isUnpaid(appointment)) throw badRequest("This one is paid")
    for (const one of isChain ? laterUnpaid(service.store, appointment) : [appointment])
      Object.assign(one, { state: AppointmentState.DELETED, modified: now() })
    tellDeleted(service, appointment, isChain)
  },
}

const findPatient = (store: Store, invites: unknown): Account => {
  const invite = asFields(asList(invites)[0])
  const patient =
    store.accounts.get(asId(invite.invitedUserId)) ??
    store.accountsByOrigin.get(asText(invite.invitedUserPhone))
  if (!patient) throw notFound("Patient")
  return patient
}

type Arrangement = { room: Room; topic: Topic; body: Fields; chainId?: string; date: string }

/**
 * Fees of an appointment: a fixed amount for the service, a share of the price for the card
 * provider.
 */
const APP_FEE = 4.99
const PROVIDER_SHARE = 0.03

const addAppointment = (
  store: Store,
  doctor: Account,
  patient: Account,
  { room, topic, body, chainId, date }: Arrangement,
): Appointment => {
  const [id, created, price] = [store.nextId(), now(), asNumber(body.price)]
  const length = Date.parse(asText(body.till)) - Date.parse(asText(body.since)) || 3_600_000
  const appointment: Appointment = {
    id,
    created,
    modified: created,
    creatorId: doctor.id,
    ownerId: doctor.id,
    roomId: room.id,
    topicId: topic.id,
    appointmentDate: new Date(date).toISOString(),
    since: new Date(date).toISOString(),
    till: new Date(Date.parse(date) + length).toISOString(),
    title: asText(body.title),
    details: asText(body.details),
    state: AppointmentState.NEW,
    currency: asText(body.currency) || Currency.USD,
    isPatientFee: body.isPatientFee === true,
    repeatType:
      Object.values(AppointmentRepeatType).find((one) => one === body.repeatType) ??
      AppointmentRepeatType.ONCE,
    ...(price && {
      price,
      appFee: APP_FEE,
      providerFee: roundMoney(price * PROVIDER_SHARE),
    }),
    ...(chainId && { chainId }),
    invites: [
      {
        id: store.nextId(),
        appointmentId: id,
        invitedUserId: patient.id,
        invitedUserPhone: patient.authOrigin,
        response: AppointmentStatus.PENDING,
        ...(price && { paymentState: AppointmentPaymentState.WAITING_FOR_PAYMENT }),
      },
    ],
  }
  store.commerce.appointments.set(id, appointment)
  return appointment
}

/** Clients receive the state under the name `status`. */
const toResponse = ({ state: status, modified: _modified, ...appointment }: Appointment) => ({
  ...appointment,
  status,
})

const isUnpaid = ({ invites }: Appointment): boolean => invites.some(isInviteUnpaid)

const isInviteUnpaid = ({ paymentState }: AppointmentInvite) =>
  paymentState !== AppointmentPaymentState.PAID

const laterUnpaid = ({ commerce }: Store, { chainId, appointmentDate }: Appointment) =>
  [...commerce.appointments.values()].filter(
    (one) =>
      one.chainId === chainId &&
      one.appointmentDate >= appointmentDate &&
      one.state !== AppointmentState.DELETED &&
      isUnpaid(one),
  )

/** Appointments that the user offers or is invited to. */
const appointmentsOf = ({ commerce }: Store, { id }: Account): Appointment[] =>
  [...commerce.appointments.values()].filter(
    ({ ownerId, invites }) =>
      ownerId === id || invites.some(({ invitedUserId }) => invitedUserId === id),
  )

const tellDeleted = (
  { connections }: Service,
  { id, chainId, ownerId, invites }: Appointment,
  isChain: boolean,
) =>
  connections.tell([ownerId, ...invites.map(({ invitedUserId }) => invitedUserId)], () => ({
    event: EventType.APPOINTMENT_DELETED,
    contentType: EventContentType.APPOINTMENT,
    data: { id, ...(isChain && { chainId }) },
  }))
