import { useCallback, useState } from "react"

/**
 * The items that the user has chosen, in this order. `toggle` adds or removes one; without
 * `isMultiple`, it replaces the previous one.
 */
export const useSelection = <Item extends { id: string }>({
  initial = [],
  isMultiple = true,
}: {
  initial?: readonly Item[]
  isMultiple?: boolean
} = {}): [selected: readonly Item[], toggle: (item: Item) => void] => {
  const [selected, setSelected] = useState(initial)
  const toggle = useCallback(
    (item: Item) =>
      setSelected((known) => {
        const others = known.filter(({ id }) => id !== item.id)
        if (others.length < known.length) return others
        return isMultiple ? [...known, item] : [item]
      }),
    [isMultiple],
  )
  return [selected, toggle]
}
