import { useMemo, useRef } from "react"

/**
 * Keeps everything in the place where it was first seen, and puts what is new at the end. In a list
 * that follows the latest activity, a tap would often hit what has just moved below the finger.
 */
export const useSteadyOrder = <Item extends { id: string }>(
  items: readonly Item[],
): readonly Item[] => {
  const places = useRef(new Map<string, number>())
  return useMemo(() => {
    const { current } = places
    for (const { id } of items) if (!current.has(id)) current.set(id, current.size)
    return items.toSorted((one, other) => current.get(one.id)! - current.get(other.id)!)
  }, [items])
}
