import { useRef } from "react"

/**
 * Returns the value, or the last one while there is none. A form keeps what the user has entered if
 * its record is deleted, or can't be read for a while.
 */
export const useLastKnown = <Value>(value: Value | undefined): Value | undefined => {
  const known = useRef(value)
  if (value !== undefined) known.current = value
  return known.current
}
