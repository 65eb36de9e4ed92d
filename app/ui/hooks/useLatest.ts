import { type RefObject, useRef } from "react"

/** A reference to the value of the latest render, for callbacks that are called later. */
export const useLatest = <Value>(value: Value): Readonly<RefObject<Value>> => {
  const latest = useRef(value)
  latest.current = value
  return latest
}
