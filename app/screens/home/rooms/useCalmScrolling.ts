import type { LegendListRef } from "@legendapp/list/react-native"
import { type RefObject, useEffect, useMemo, useRef } from "react"
import type { Entry } from "./listEntries"

/**
 * What somebody has scrolled to stays where it is while rooms move to the top. At the top itself
 * they are seen coming.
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
      // Not for the room that moved, or the list would go with it.
      shouldRestorePosition: (entry: Entry, index: number) =>
        Boolean(list.current?.getState().scroll) && before.current.indexOf(entry) <= index,
    }),
    [list],
  )
}
