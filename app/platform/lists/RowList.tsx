import { useVirtualizer, type Virtualizer } from "@tanstack/react-virtual"
import {
  type CSSProperties,
  memo,
  type ReactNode,
  useCallback,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from "react"
import { RowElements } from "./RowElements"
import { growSpan, keepRows, type Span, spanAround } from "./span"

/**
 * A long vertical list. It keeps the visible rows in place when others change above them. At its
 * top, it shows new rows at once.
 *
 * The elements of rows are reused for other rows, with their React state. A row that the user has
 * touched keeps its element, so open menus or held presses never appear in another row. All other
 * state of a row must follow its props.
 */
export const RowList = <Row,>(props: RowListProps<Row>) => {
  const { rows, keyOf, renderRow, rowHeight, placeholder, testID } = props
  const scroller = useRef<HTMLDivElement>(null)
  const list = useRef<List>(undefined)
  const usualHeight = useRef(rowHeight)
  const measured = useRef(0)
  const last = useRef<LastRender<Row>>({ rows, firstVisible: 0, ready: NOTHING, indexes: [] })
  const [elements] = useState(() => new RowElements())
  const [, grow] = useReducer((count: number) => count + 1, 0)
  const getItemKey = useCallback((index: number) => keyOf(rows[index]!), [rows, keyOf])

  const isBackward = list.current?.scrollDirection === "backward"
  let first = 0
  let next = NOTHING
  let wanted = NOTHING
  const virtualizer = useVirtualizer<HTMLDivElement, HTMLDivElement>({
    count: rows.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => usualHeight.current,
    measureElement: (element, entry) => {
      const height = entry?.borderBoxSize[0]?.blockSize ?? element.getBoundingClientRect().height
      // Rows that have the expected height don't move the ones below them when they are measured. A
      // single row can have another one, so expect the height of two successive rows.
      if (!list.current?.scrollOffset && height === measured.current) usualHeight.current = height
      measured.current = height
      return height
    },
    getItemKey,
    // Until the list is measured. The bars of the screen need the rest.
    initialRect: { width: 0, height: window.innerHeight * 0.8 },
    anchorTo:
      last.current.rows !== rows && holdsPlace(list.current, rows.map(keyOf)) ? "end" : "start",
    rangeExtractor: ({ startIndex, endIndex, count }) => {
      const visible = { start: startIndex, end: endIndex + 1 }
      wanted = spanAround(visible, count, isBackward)
      const moved = Math.abs(startIndex - last.current.firstVisible)
      first = startIndex
      next = growSpan(last.current.ready, visible, wanted, isBackward, moved)
      return keepRows(last.current.indexes, next, wanted, count)
    },
  })
  list.current = virtualizer
  const items = virtualizer.getVirtualItems()
  const keys = items.map(({ key }) => String(key))
  const numbers = elements.assign(keys)

  useLayoutEffect(() => {
    const indexes = items.map(({ index }) => index)
    last.current = { rows, firstVisible: first, ready: next, indexes }
    if (next.start === wanted.start && next.end === wanted.end) return
    // While the list scrolls, each of its frames adds some rows.
    const timer = setTimeout(grow, TWO_FRAMES)
    return () => clearTimeout(timer)
  })

  // Screen readers and the Tab key follow the order of the elements on the page. Moving elements
  // takes time and would end a press, so wait until the list rests.
  const isHeld = useRef(false)
  const release = () => {
    isHeld.current = false
  }
  useEffect(() => {
    if (numbers.every((element, at) => !at || elements.compare(numbers[at - 1]!, element) < 0))
      return
    const timer = setTimeout(() => {
      if (!isHeld.current) elements.sort(keys)
      grow()
    }, RESTING)
    return () => clearTimeout(timer)
  })

  return (
    <div
      ref={scroller}
      data-testid={testID}
      onPointerDown={() => {
        isHeld.current = true
      }}
      onPointerUp={release}
      onPointerLeave={release}
      style={SCROLLER}
    >
      <div
        style={{
          position: "relative",
          height: virtualizer.getTotalSize(),
          backgroundImage: `url("${placeholder}")`,
          backgroundSize: `auto ${usualHeight.current}px`,
          backgroundRepeat: "repeat-y",
        }}
      >
        {items
          .map((item, position) => ({ ...item, element: numbers[position]! }))
          .sort((one, other) => elements.compare(one.element, other.element))
          .map(({ element, index, key, start }) => (
            <RowElement
              key={element}
              element={element}
              index={index}
              rowKey={String(key)}
              top={start}
              row={rows[index]!}
              renderRow={renderRow as (row: unknown) => ReactNode}
              elements={elements}
              list={virtualizer}
            />
          ))}
      </div>
    </div>
  )
}

type LastRender<Row> = {
  rows: readonly Row[]
  /** The index of the first row on the screen. */
  firstVisible: number
  /** The rows around the screen that are complete. */
  ready: Span
  /** The rendered rows, including those kept from before. */
  indexes: readonly number[]
}

export type RowListProps<Row> = {
  rows: readonly Row[]
  keyOf: (row: Row) => string
  /** Renders a memoised component. Must stay the same function. */
  renderRow: (row: Row) => ReactNode
  /** The usual height, for rows that haven't been measured yet. */
  rowHeight: number
  /** The address of a picture of one row. It is seen while the list scrolls faster than it renders. */
  placeholder: string
  testID?: string
}

type List = Virtualizer<HTMLDivElement, HTMLDivElement>

const RowElement = memo(
  ({ element, index, rowKey, top, row, renderRow, elements, list }: RowElementProps) => {
    const box = useRef<HTMLDivElement>(null)
    // biome-ignore lint/correctness/useExhaustiveDependencies: measures the element again for another row
    useLayoutEffect(() => list.measureElement(box.current), [list, rowKey])
    const touch = () => elements.touch(element)
    return (
      <div
        ref={box}
        data-index={index}
        onPointerDownCapture={touch}
        onFocusCapture={touch}
        style={{ position: "absolute", top, left: 0, right: 0, backgroundColor: "#fff" }}
      >
        {renderRow(row)}
      </div>
    )
  },
)

type RowElementProps = {
  element: number
  index: number
  rowKey: string
  top: number
  row: unknown
  renderRow: (row: unknown) => ReactNode
  elements: RowElements
  list: List
}

/**
 * Whether the list has to scroll with the row at its top edge when the rows change. At its top, the
 * list doesn't scroll, so that new rows become visible. It doesn't follow a row that moves up either.
 */
const holdsPlace = (list: List | undefined, keys: readonly string[]): boolean => {
  const offset = list?.scrollOffset ?? 0
  const first = offset > 0 ? list?.getVirtualItemForOffset(offset) : undefined
  return first !== undefined && !keys.slice(0, first.index).includes(String(first.key))
}

const TWO_FRAMES = 34
const RESTING = 1000
const NOTHING: Span = { start: 0, end: 0 }

// The browser must not correct the position as well.
const SCROLLER: CSSProperties = { flex: 1, minHeight: 0, overflowY: "auto", overflowAnchor: "none" }
