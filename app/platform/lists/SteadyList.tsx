import { LegendList, type LegendListProps, type LegendListRef } from "@legendapp/list/react-native"
import { type RefObject, useMemo, useRef } from "react"

/**
 * A list whose rows change while the user reads them. Like `RowList`, it keeps the visible rows in
 * place, so that a tap doesn't hit another one, but shows new rows at once at its top.
 *
 * If the user can search the rows, use the text as `key`. Otherwise, the list would keep its place among the
 * results instead of showing the first ones.
 */
export const SteadyList = <Row,>({ ref, ...props }: SteadyListProps<Row>) => {
  const own = useRef<LegendListRef>(null)
  const list = ref ?? own
  const holdingPlace = useMemo(
    () => ({
      data: true,
      // Don't follow a row that moves up, for instance because of a new message.
      shouldRestorePosition: (_row: Row, index: number) => {
        const before = list.current?.getState()
        return before !== undefined && before.scroll > 0 && index >= before.start
      },
    }),
    [list],
  )
  return <LegendList {...props} ref={list} maintainVisibleContentPosition={holdingPlace} />
}

type SteadyListProps<Row> = LegendListProps<Row> & { ref?: RefObject<LegendListRef | null> }
