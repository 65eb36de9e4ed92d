import { Fragment, type ReactNode, useRef } from "react"

/**
 * The content of an element that a list reuses for other rows, with its React state. If the user has
 * touched a row, the next one begins with a new state, so that open menus, held presses and the focus
 * never appear in another row. All other state of the content must follow its props.
 */
export const ReusedRow = ({ rowKey, children }: { rowKey: string; children: ReactNode }) => {
  const used = useRef({ rowKey, isTouched: false, starts: 0 }).current
  if (used.rowKey !== rowKey) {
    if (used.isTouched) used.starts += 1
    used.rowKey = rowKey
    used.isTouched = false
  }
  const touch = () => {
    used.isTouched = true
  }
  return (
    <div onPointerDownCapture={touch} onFocusCapture={touch}>
      <Fragment key={used.starts}>{children}</Fragment>
    </div>
  )
}
