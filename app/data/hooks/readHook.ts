import { useMemo } from "react"
import type { Api, ReaderPair } from "@/data/services"
import type { TableName } from "@/foundation"
import type { StoredRecord } from "@/platform/database"
import type { Operation, OperationName } from "./useApi"
import {
  type DataHookResult,
  type DataOf,
  type LiveResult,
  type Reader,
  type ShouldUpdate,
  useData,
} from "./useData"

/** The names of the operations that return a `ReaderPair`. */
export type ReadName = {
  [Name in OperationName]: Api[Name] extends (...values: never[]) => ReaderPair<LiveResult>
    ? Name
    : never
}[OperationName]

export type LiveOf<Name extends ReadName> = NonNullable<ReturnType<Api[Name]>[0]>
export type ArgumentOf<Name extends ReadName> = Parameters<Operation<Name>>[0]

/**
 * Creates a hook that reads live data with an operation of `Api`. It reads again when the value of
 * the argument changes; a new object with the same values is not a change.
 */
export const readHook =
  <Name extends ReadName>(name: Name) =>
  <Update extends ShouldUpdate<LiveOf<Name>> | undefined = undefined>(
    argument: ArgumentOf<Name>,
    shouldUpdate?: Update,
    useFocus?: boolean,
  ): DataHookResult<DataOf<LiveOf<Name>, Update>> =>
    useData(useReader(name, argument), { shouldUpdate, useFocus })

/** Like `readHook`, for an operation without an argument. */
export const readAllHook =
  <Name extends ReadName>(name: Name) =>
  <Update extends ShouldUpdate<LiveOf<Name>> | undefined = undefined>(
    shouldUpdate?: Update,
    useFocus?: boolean,
  ): DataHookResult<DataOf<LiveOf<Name>, Update>> =>
    useData(useReader(name), { shouldUpdate, useFocus })

const useReader = <Name extends ReadName>(
  name: Name,
  argument?: ArgumentOf<Name>,
): Reader<LiveOf<Name>> => {
  const argumentKey = JSON.stringify(argument)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the argument is compared by its value
  return useMemo(() => (api) => callReader(api, name, argument), [name, argumentKey])
}

/** Calls a read operation, see `Reader`. */
export const callReader = <Name extends ReadName>(
  api: Api,
  name: Name,
  argument?: ArgumentOf<Name>,
): ReturnType<Reader<LiveOf<Name>>> => {
  const operation = api[name] as (argument?: unknown) => ReaderPair<LiveOf<Name>>
  const [live, fetch] = operation.call(api, argument)
  return [live, fetch, live ? undefined : findLater(api, name, argument)]
}

/** The list that will contain the record as soon as it is stored. */
const findLater = (api: Api, name: ReadName, argument?: unknown) => {
  const [table, field] = RECORDS[name as RecordReadName] ?? []
  const isId = typeof argument === "string"
  const value = isId ? argument : field && (argument as Record<string, unknown> | null)?.[field]
  return table && value ? api.db.getCollection(table).filtered(`${field} == $0`, value) : undefined
}

/**
 * The operations that read a single record, with its table and the field that identifies it. It is
 * null if the argument of the operation doesn't contain that field.
 */
const RECORDS: Readonly<Record<RecordReadName, readonly [TableName, field: string] | null>> = {
  getAppointment: ["Appointment", "id"],
  getAppointmentInvite: ["AppointmentInvite", "id"],
  getAttachment: ["Attachment", "url"],
  getCommentsCountPerMessage: ["CommentsCount", "uuid"],
  getContact: ["Contact", "id"],
  getInvitation: ["Invitation", "id"],
  getLinkMeta: null,
  getMessage: ["Message", "id"],
  getMessageFromServer: ["Message", "uuid"],
  getMessageStatistic: ["MessageStatistic", "uuid"],
  getPatient: ["Patient", "id"],
  getProduct: ["Product", "id"],
  getReaction: ["Reaction", "id"],
  getRedEnvelope: ["RedEnvelope", "id"],
  getRoom: ["Room", "id"],
  getTopic: ["Topic", "id"],
  getUser: ["User", "id"],
}

type RecordReadName = {
  [Name in ReadName]: LiveOf<Name> extends StoredRecord ? Name : never
}[ReadName]
