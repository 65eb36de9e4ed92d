import { type RefObject, useRef } from "react"

/** What the last drawing gave, for a function that outlives it. */
export const useLatest = <Value>(value: Value): Readonly<RefObject<Value>> => {
  const latest = useRef(value)
  latest.current = value
  return latest
}
