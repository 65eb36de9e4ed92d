/*
 * Casts patients, single or as the `content` of a page, from which the pagination is removed.
 */
import { mixed, string } from "yup"
import { PatientState } from "@/foundation"
import { memberOf, record } from "./caster"
import { receivedList } from "./receivedList"
import { ChosenNameJSONSchema, DateISO8601JSONSchema, IdJsonSchema } from "./shared"

/**
 * Only `email` and `accountId` are plain optional texts; a received `status` is stored as `state`.
 */
export const PatientDatabaseJSONSchema = record(
  {
    id: IdJsonSchema,
    email: string(),
    phone: string().required(),
    firstName: ChosenNameJSONSchema.required(),
    lastName: ChosenNameJSONSchema.required(),
    insuranceName: string().required(),
    birthDate: DateISO8601JSONSchema.required(),
    modified: DateISO8601JSONSchema,
    roomId: string().required(),
    state: memberOf(PatientState).required(),
    accountId: string(),
  },
  { status: "state" },
)

/**
 * A patient that can't be cast is left out, and the others are kept.
 */
export const PatientsDatabaseJSONSchema = record({
  pagination: mixed().strip(),
  content: receivedList(PatientDatabaseJSONSchema),
})
