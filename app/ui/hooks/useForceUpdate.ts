import { useReducer } from "react"

/** Returns a function that renders the component again. */
export const useForceUpdate = (): (() => void) => useReducer((count: number) => count + 1, 0)[1]
