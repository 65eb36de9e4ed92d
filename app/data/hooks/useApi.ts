import { useCallback, useState } from "react"
import { Api } from "@/data/services"

/** The names of the operations that screens can call. */
export type OperationName = {
  [Name in keyof Api]-?: Api[Name] extends (...values: never[]) => unknown ? Name : never
}[keyof Api]

export type Operation<Name extends OperationName> = OmitThisParameter<Api[Name]>

/** An operation of the facade. The function stays the same from one drawing to the next. */
export const useApi = <Name extends OperationName>(name: Name): Operation<Name> => {
  const api = Api.getInstance()
  const operation = api[name] as ((...values: unknown[]) => unknown) | undefined
  const call = useCallback(
    (...values: unknown[]) => {
      if (!operation) throw new TypeError(`There is no such action ${name} in Api object`)
      return operation.apply(api, values)
    },
    [api, name, operation],
  )
  return call as Operation<Name>
}

type Outcome<Result> = [result: Result, error: undefined] | [result: undefined, error: unknown]

/** The call never fails: it gives the error beside the result. */
export const useApiWithState = <Values extends unknown[], Result>(
  operation: (...values: Values) => Result,
): [call: (...values: Values) => Promise<Outcome<Awaited<Result>>>, loading: boolean] => {
  const [loading, setLoading] = useState(false)
  const call = useCallback(
    async (...values: Values): Promise<Outcome<Awaited<Result>>> => {
      setLoading(true)
      try {
        return [await operation(...values), undefined]
      } catch (error) {
        return [undefined, error]
      } finally {
        setLoading(false)
      }
    },
    [operation],
  )
  return [call, loading]
}
