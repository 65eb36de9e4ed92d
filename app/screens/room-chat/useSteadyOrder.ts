import { useMemo, useRef } from "react"

/**
 * Keeps the items in the order in which they were first seen, and adds new ones at the end. If the
 * list were reordered by each new message, a tap would often hit the wrong row.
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
