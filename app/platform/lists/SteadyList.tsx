import { LegendList, type LegendListProps, type LegendListRef } from "@legendapp/list/react-native"
import { type RefObject, useEffect, useMemo, useRef } from "react"

/**
 * A list whose rows change while the user reads them. Like `RowList`, it keeps the visible rows in
 * place, so that a tap doesn't hit another one, but shows new rows at once at its top.
 */
export const SteadyList = <Row,>({ ref, searchText, ...props }: SteadyListProps<Row>) => {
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: the results of another search start at the top
  useEffect(() => {
    const { current } = list
    if (current?.getState().scroll) current.scrollToOffset({ offset: 0, animated: false })
  }, [list, searchText])
  return <LegendList {...props} ref={list} maintainVisibleContentPosition={holdingPlace} />
}

type SteadyListProps<Row> = LegendListProps<Row> & {
  ref?: RefObject<LegendListRef | null>
  /** What the user searches for, if that decides which rows there are. */
  searchText?: string
}
