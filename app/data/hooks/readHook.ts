import { useMemo } from "react"
import type { Api, ReaderPair } from "@/data/services"
import type { TableName } from "@/foundation"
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
type ReadName = {
  [Name in OperationName]: Api[Name] extends (...values: never[]) => ReaderPair<LiveResult>
    ? Name
    : never
}[OperationName]

type LiveOf<Name extends ReadName> = NonNullable<ReturnType<Api[Name]>[0]>
type ArgumentOf<Name extends ReadName> = Parameters<Operation<Name>>[0]

/**
 * Creates a hook that reads live data with an operation of `Api`. It reads again when the value of
 * the argument changes; a new object with the same values is not a change.
 *
 * @param record for operations that read a single record: its table, and the field that identifies it
 */
export const readHook =
  <Name extends ReadName>(
    name: Name,
    record?: readonly [TableName, field: keyof ArgumentOf<Name> & string],
  ) =>
  <Update extends ShouldUpdate<LiveOf<Name>> | undefined = undefined>(
    argument: ArgumentOf<Name>,
    shouldUpdate?: Update,
  ): DataHookResult<DataOf<LiveOf<Name>, Update>> =>
    useData(useReader(name, argument, record), { shouldUpdate })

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
  record?: readonly [TableName, field: string],
): Reader<LiveOf<Name>> => {
  const argumentKey = JSON.stringify(argument)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the argument is compared by its value
  return useMemo(
    () => (api) => {
      const operation = api[name] as (argument?: unknown) => ReaderPair<LiveOf<Name>>
      const [live, fetch] = operation.call(api, argument)
      return [live, fetch, live || !record ? undefined : findLater(api, record, argument)]
    },
    [name, argumentKey],
  )
}

const findLater = (api: Api, [table, field]: readonly [TableName, string], argument: unknown) => {
  const value = (argument as Record<string, unknown>)[field]
  return value ? api.db.getCollection(table).filtered(`${field} == $0`, value) : undefined
}
