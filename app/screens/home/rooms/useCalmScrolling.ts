import type { LegendListRef } from "@legendapp/list/react-native"
import { type RefObject, useEffect, useMemo, useRef } from "react"
import type { Entry } from "./listEntries"

/**
 * Keeps the scroll position when rooms move to the top of the list. If the user is already at the
 * top, they see the rooms appear.
 */
export const useCalmScrolling = (
  list: RefObject<LegendListRef | null>,
  entries: readonly Entry[],
) => {
  const before = useRef(entries)
  useEffect(() => {
    before.current = entries
  }, [entries])
  return useMemo(
    () => ({
      data: true,
      // Don't restore the position of the room that moved, because the list would scroll up with
      // it.
      shouldRestorePosition: (entry: Entry, index: number) =>
        Boolean(list.current?.getState().scroll) && before.current.indexOf(entry) <= index,
    }),
    [list],
  )
}
