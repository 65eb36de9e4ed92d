import { useRef, useState } from "react"

/** Returns the earlier object if all its values are the same. */
export const keepEqual = <Values extends object | null | undefined>(
  before: Values,
  now: Values,
): Values => {
  const [known, current] = [Object.entries(before ?? {}), Object.entries(now ?? {})]
  const isEqual =
    Boolean(before) === Boolean(now) &&
    known.length === current.length &&
    known.every(([name, value], index) => {
      const [currentName, currentValue] = current[index]!
      return name === currentName && Object.is(value, currentValue)
    })
  return isEqual ? before : now
}

/**
 * Returns the object of the first render until one of its values changes. Memoised components that
 * receive it are then not rendered again.
 */
export const useUnchanged = <Values extends object>(values: Values): Values => {
  const known = useRef(values)
  known.current = keepEqual(known.current, values)
  return known.current
}

/**
 * Whether the values or items differ from those of the first render. Choosing an item and removing it
 * again isn't a change.
 */
export const useHasChanged = (values: object): boolean => {
  const [first] = useState(values)
  return keepEqual(first, values) !== first
}
