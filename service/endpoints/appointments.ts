/*
 * Creates, lists, answers and deletes appointments, which are kept in the store's
 * `commerce.appointments`. Creating one turns the body into an offer, finds or makes the direct
 * room through `createRoom`, stores one appointment with one invite per date, and posts a single
 * notice. Several dates share a `chainId`, and answers and deletions can then cover the rest of
 * the chain. Payment limits these changes: a paid invite can't be answered again, and a paid
 * appointment isn't deleted. Deleted appointments stay stored with a changed state.
 */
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
import { giveUpPayments, roundMoney } from "../actions/payments.ts"
import { createRoom } from "../actions/rooms.ts"
import { asFields, asId, asList, asNumber, asText, asTexts, type Fields } from "../http/fields.ts"
import { badRequest, forbidden, notFound } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import { demand, write } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Appointment, AppointmentInvite } from "../store/commerce.ts"
import type { Account } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"

/** A user, in the medical edition a doctor, invites somebody to one date or to a chain of dates. */
export const appointments: Endpoints = {
  "POST /v2/appointments": ({ service, account, body }) => {
    const { store } = service
    if (service.isMedical && account.type !== UserType.DOCTOR)
      throw forbidden("Only doctors may do this")
    // The body names the owner, but it has to be the caller.
    if (asId(body.ownerId) !== account.id) throw forbidden("This is another user's calendar")
    const offer = readOffer(service, body)
    // The offer and all dates are read before the room is created, so a bad date can't leave a
    // room without an appointment.
    const dates = asTexts(body.appointmentDates).map(asDate)
    if (!dates.length) throw badRequest("An appointment needs a date")

    // Only the first invite of the body is used, and its user id takes precedence over its phone
    // number.
    const invite = asFields(asList(body.invites)[0])
    const contact = asText(invite.invitedUserId) || asText(invite.invitedUserPhone)
    const room = createRoom(service, account, RoomType.DIRECT, {
      contacts: [contact],
      name: invite.directRoomName,
    })
    const topic = findTopicOrFirst(store, room, body.topicId)
    // Demanded before anything is stored, because the appointment is announced as a message in
    // this topic.
    demand(write, { store, account, room, topic })
    // Undefined when the room has no second member. The invite then carries the contact instead of
    // a user id.
    const invitedUserId = room.members.find((id) => id !== account.id)
    const chain = {
      ...offer,
      ownerId: account.id,
      roomId: room.id,
      topicId: topic.id,
      ...(dates.length > 1 && { chainId: `chain-${store.nextId()}` }),
    }
    // Each date gets its own appointment and invite, so that it can be answered and paid
    // separately.
    const appointments = dates.map((date) =>
      addAppointment(
        store,
        chain,
        date,
        invitedUserId ? { invitedUserId } : { invitedUserPhone: contact },
      ),
    )
    // One notice stands for the whole chain. It points to the first date in the order of the
    // request, which need not be the earliest.
    const content = { appointmentId: appointments[0]!.id, chainId: chain.chainId }
    addNotice(service, room, topic, account.id, MessageType.APPOINTMENT, content)
    return appointments.map(toResponse)
  },

  "GET /v1/appointments": ({ service: { store }, account, query }) => {
    const [id, chainId] = [query.get("appointmentId"), query.get("chainId")]
    // When both are given, `chainId` decides and `appointmentId` is ignored.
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
    // The search above also finds appointments that the caller offers, so this makes sure that
    // only the invited user can answer.
    if (!answered || invite?.invitedUserId !== account.id) throw notFound("Invite")
    if (answered.state === AppointmentState.DELETED) throw badRequest(DELETED)
    const response = Object.values(AppointmentStatus).find((one) => one === body.response)
    if (!response) throw badRequest("Accept or decline")
    if (invite.paymentState === AppointmentPaymentState.PAID) throw badRequest("This one is paid")

    // The chain is included only if the client names the right one. With dates on 1, 8 and 15 May,
    // answering the second with its `chainId` changes 8 and 15 May; without it, only 8 May.
    const isChain = answered.chainId !== undefined && body.chainId === answered.chainId
    for (const appointment of isChain ? laterUnpaid(service.store, answered) : [answered]) {
      for (const one of appointment.invites)
        if (one.invitedUserId === account.id) one.response = response
      appointment.modified = now()
    }
    // A single event covers the chain: it holds the id of the answered invite, and `chainId` tells
    // clients that later dates changed too.
    service.connections.tell([answered.ownerId, account.id], () => ({
      event: EventType.APPOINTMENT_RESPONSE_CHANGED,
      contentType: EventContentType.APPOINTMENT_RESPONSE,
      data: { inviteId: invite.id, response, ...(isChain && { chainId: answered.chainId }) },
    }))
  },

  "DELETE /v2/appointments": ({ service, account, body }) => {
    const appointment = service.store.commerce.appointments.get(asId(body.id))
    // An unknown id gives an undefined owner, so it is refused in the same way as another user's
    // appointment.
    if (appointment?.ownerId !== account.id) throw notFound("Appointment")
    const isChain = body.deleteAll === true && appointment.chainId !== undefined
    // A paid appointment can't be deleted alone. With `deleteAll`, paid ones are skipped and the
    // other later dates are still deleted.
    if (!isChain && !isUnpaid(appointment)) throw badRequest("This one is paid")
    for (const one of isChain ? laterUnpaid(service.store, appointment) : [appointment]) {
      // The record is kept and gets a new `modified`, so that the next sync reports the deletion
      // to clients that missed the event.
      Object.assign(one, { state: AppointmentState.DELETED, modified: now() })
      giveUpPayments(service.store, ({ inviteId }) => one.invites.some(({ id }) => id === inviteId))
    }
    tellDeleted(service, appointment, isChain)
  },
}

type Offer = Pick<
  Appointment,
  | "title"
  | "details"
  | "price"
  | "appFee"
  | "providerFee"
  | "currency"
  | "isPatientFee"
  | "repeatType"
> & {
  /** In ms. Unknown if only the days are known. */
  length?: number
}

/** What all appointments of a chain have in common. */
type Chain = Offer & Pick<Appointment, "ownerId" | "roomId" | "topicId" | "chainId">

/**
 * Checks the parts that don't depend on a date. The price is optional: without it the offer has no
 * fees, and the invites get no payment state.
 */
const readOffer = ({ isMedical }: Service, body: Fields): Offer => {
  const [title, details, price] = [asText(body.title), asText(body.details), asNumber(body.price)]
  const currency = asText(body.currency) || Currency.USD
  if (!title || !details) throw badRequest("An appointment needs a title and details")
  if (price !== undefined && price < MIN_PRICE) throw badRequest("The price is too low")
  // `since` and `till` only serve to measure the length, which is then applied to every date. From
  // 10:00 to 10:45 gives 2,700,000 ms. Without `since`, the length stays unknown and `till` isn't
  // read.
  const length =
    body.since === undefined ? undefined : +asDate(asText(body.till)) - +asDate(asText(body.since))
  if (length !== undefined && length <= 0) throw badRequest("The appointment ends before it starts")
  return {
    title,
    details,
    length,
    currency,
    isPatientFee: body.isPatientFee === true,
    repeatType:
      Object.values(AppointmentRepeatType).find((one) => one === body.repeatType) ??
      AppointmentRepeatType.ONCE,
    ...(price !== undefined && { price, ...feesOf(price, currency, isMedical) }),
  }
}

const asDate = (value: string): Date => {
  // An unreadable text doesn't make `Date` throw. It gives an invalid date, on which `toISOString`
  // would fail later.
  const date = new Date(value)
  if (Number.isNaN(date.getTime())) throw badRequest("This is no date")
  return date
}

const MIN_PRICE = 10

/** The client shows the same amounts before the appointment is created. */
const feesOf = (price: number, currency: string, isMedical: boolean) => {
  // A price of 100 gives 12, or 4.99 in the medical edition, where the 2 percent start above 250:
  // 250 still costs 4.99, and 300 costs 6. The provider's fee is then taken from price and fee
  // together, before rounding: (100 + 12) * 0.03 + 0.3 = 3.66.
  const appFee = isMedical ? (price > 250 ? price * 0.02 : 4.99) : price * 0.12
  const providerFee = (price + appFee) * 0.03 + 0.3
  return {
    appFee: roundMoney(appFee, currency),
    providerFee: roundMoney(providerFee, currency),
  }
}

/**
 * Takes `length` out of the chain, because the record stores it as `since` and `till` of its own
 * date. Both are missing if the length is unknown.
 */
const addAppointment = (
  store: Store,
  { length, ...chain }: Chain,
  date: Date,
  invited: Pick<AppointmentInvite, "invitedUserId" | "invitedUserPhone">,
): Appointment => {
  const [id, created] = [store.nextId(), now()]
  const appointment: Appointment = {
    ...chain,
    id,
    created,
    modified: created,
    creatorId: chain.ownerId,
    appointmentDate: date.toISOString(),
    ...(length && {
      since: date.toISOString(),
      till: new Date(date.getTime() + length).toISOString(),
    }),
    state: AppointmentState.NEW,
    invites: [
      {
        ...invited,
        id: store.nextId(),
        appointmentId: id,
        response: AppointmentStatus.PENDING,
        ...(chain.price && { paymentState: AppointmentPaymentState.WAITING_FOR_PAYMENT }),
      },
    ],
  }
  store.commerce.appointments.set(id, appointment)
  return appointment
}

/** Clients receive the state under the name `status`. */
const toResponse = ({
  state: status,
  modified: _modified,
  isReminded: _isReminded,
  ...appointment
}: Appointment) => ({
  ...appointment,
  status,
})

export const DELETED = "This appointment has been deleted"

/**
 * One unpaid invite is enough.
 */
const isUnpaid = ({ invites }: Appointment): boolean => invites.some(isInviteUnpaid)

/**
 * Free appointments have no payment state and so count as unpaid, which keeps them open to answers
 * and deletion.
 */
const isInviteUnpaid = ({ paymentState }: AppointmentInvite) =>
  paymentState !== AppointmentPaymentState.PAID

/**
 * Includes the given appointment itself if it is unpaid and not deleted. Dates are compared as
 * text, which works because `addAppointment` stores them all in the same ISO format. Call it only
 * with a `chainId`: an undefined one would match the single appointments of all users. Both
 * callers check this first.
 */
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

/**
 * Invites that hold only a phone number have no user to tell, so they add nothing to the list.
 */
const tellDeleted = (
  { connections }: Service,
  { id, chainId, ownerId, invites }: Appointment,
  isChain: boolean,
) =>
  connections.tell([ownerId, ...invites.flatMap((one) => one.invitedUserId ?? [])], () => ({
    event: EventType.APPOINTMENT_DELETED,
    contentType: EventContentType.APPOINTMENT,
    data: { id, ...(isChain && { chainId }) },
  }))
