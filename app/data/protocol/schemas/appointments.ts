/*
 * Describes appointments as the server sends them: single ones with their invites, lists, pages,
 * and the history of their payments. The schemas build on each other, so a change to the fields of
 * an appointment also affects the lists and pages. They are used for casting replies, where texts
 * such as states aren't compared with the known values.
 */
import { boolean, mixed, number, string } from "yup"
import type {
  AppointmentPaymentState,
  AppointmentRepeatType,
  AppointmentState,
  AppointmentStatus,
} from "@/foundation"
import { compactList, record } from "./caster"
import { CurrencyJSONSchema } from "./commerce"
import { receivedList } from "./receivedList"
import { DateISO8601JSONSchema, IdJsonSchema, paginationJSONSchema } from "./shared"

/**
 * The minimum applies when a form validates. Casting doesn't check it, so a received price of 5 is
 * kept.
 */
export const AppointmentPriceJSONSchema = number().min(10)

const AppointmentInviteJSONSchema = record({
  id: IdJsonSchema,
  appointmentId: IdJsonSchema,
  response: string<AppointmentStatus>().required(),
  paymentState: string<AppointmentPaymentState>(),
  invitedUserId: string(),
  invitedUserPhone: string(),
})

/**
 * The server's `status` becomes `state`, and replaces a `state` that the reply also contains.
 */
export const AppointmentDatabaseJSONSchema = record(
  {
    id: IdJsonSchema,
    creatorId: IdJsonSchema,
    ownerId: IdJsonSchema,
    roomId: IdJsonSchema,
    topicId: string(),
    appointmentDate: DateISO8601JSONSchema,
    appointmentDates: compactList(DateISO8601JSONSchema),
    since: DateISO8601JSONSchema,
    till: DateISO8601JSONSchema,
    created: DateISO8601JSONSchema,
    title: string().required(),
    details: string().required(),
    state: string<AppointmentState>().required(),
    currency: CurrencyJSONSchema,
    price: AppointmentPriceJSONSchema,
    appFee: number(),
    providerFee: number(),
    chainId: string(),
    repeatType: string<AppointmentRepeatType>(),
    isPatientFee: boolean(),
    invites: receivedList(AppointmentInviteJSONSchema),
  },
  { status: "state" },
)

export const AppointmentsDatabaseJSONSchema = receivedList(AppointmentDatabaseJSONSchema)

/**
 * `pagination` is declared so that it can be stripped: even a cast that keeps undeclared keys
 * returns it without that field.
 */
export const AppointmentsPaginationDatabaseJSONSchema = record({
  pagination: mixed().strip(),
  content: AppointmentsDatabaseJSONSchema,
})

/**
 * Both dates stay texts here, unlike in the appointment itself.
 */
export const AppointmentsTransactionsHistoryDatabaseJSONSchema = paginationJSONSchema(
  record({
    senderId: string().required(),
    appointmentId: string().required(),
    appointmentDate: string().required(),
    totalAmount: number().required(),
    trxDate: string().required(),
  }),
)
