import { useCallback, useMemo, useState } from "react"
import { Api } from "@/data/services"
import type { CallState } from "@/ui/hooks"

/** The names of the operations that screens can call. */
export type OperationName = {
  [Name in keyof Api]-?: Api[Name] extends (...values: never[]) => unknown ? Name : never
}[keyof Api]

export type Operation<Name extends OperationName> = OmitThisParameter<Api[Name]>

/**
 * Returns an operation of `Api`. The function keeps its identity between renders. It belongs to the
 * account that was open when the component was mounted: once this account has closed, the function
 * finds and changes nothing. Components that were mounted before the sign-in can act in every account.
 */
export const useApi = <Name extends OperationName>(name: Name): Operation<Name> => {
  const api = Api.getInstance()
  const operation = api[name] as ((...values: unknown[]) => unknown) | undefined
  const call = useMemo(() => {
    const account = api.currentUser?.id
    return (...values: unknown[]) => {
      if (!operation) throw new TypeError(`There is no such action ${name} in Api object`)
      const isClosed = account && api.currentUser?.id !== account
      return operation.apply(isClosed ? api.withoutSession() : api, values)
    }
  }, [api, name, operation])
  return call as Operation<Name>
}

type Outcome<Result> = [result: Result, error: undefined] | [result: undefined, error: unknown]

/**
 * Wraps an operation so that it never rejects: it resolves with a pair of result and error. Also
 * returns whether a call is running, and the error of the last call.
 */
export const useApiWithState = <Values extends unknown[], Result>(
  operation: (...values: Values) => Result,
): [
  call: (...values: Values) => Promise<Outcome<Awaited<Result>>>,
  loading: boolean,
  error: unknown,
] => {
  const [{ loading, error }, setState] = useState<CallState>({ loading: false })
  const call = useCallback(
    async (...values: Values): Promise<Outcome<Awaited<Result>>> => {
      setState({ loading: true })
      try {
        const result = await operation(...values)
        setState({ loading: false })
        return [result, undefined]
      } catch (error) {
        setState({ loading: false, error })
        return [undefined, error]
      }
    },
    [operation],
  )
  return [call, loading, error]
}
