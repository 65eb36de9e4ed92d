import { useReducer } from "react"

/** Draws the component again. */
export const useForceUpdate = (): (() => void) => useReducer((count: number) => count + 1, 0)[1]
