/*
 * Keeps a loading flag and an error in a reducer, and returns them with `dispatch` and the action
 * types, so that callers needn't import those.
 */
import { useMemo, useReducer } from "react"

export type CallState = { loading: boolean; error?: unknown }

const actionTypes = { SET_LOADING: 0, SET_ERROR: 1 } as const

type CallAction =
  | { type: typeof actionTypes.SET_LOADING; payload: boolean }
  | { type: typeof actionTypes.SET_ERROR; payload: unknown }

/** The state of a call: whether it is running, and the error of the last one. */
export const useCallState = (initial: CallState = { loading: false }) => {
  const [state, dispatch] = useReducer(reduce, initial)
  // The tuple stays the same object until the state changes, so it can be a dependency.
  return useMemo(() => [state, dispatch, actionTypes] as const, [state])
}

const reduce = (state: CallState, { type, payload }: CallAction): CallState => {
  if (type === actionTypes.SET_ERROR) return { loading: false, error: payload }
  if (type === actionTypes.SET_LOADING) {
    // A new call forgets the old error, while `false` keeps it: `{ loading: false, error: "No" }`
    // stays as it is.
    return payload ? { loading: true } : { ...state, loading: false }
  }
  return state
}
