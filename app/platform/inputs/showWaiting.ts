/**
 * Makes an element pale until a promise has ended, so that the user sees that their press was noticed.
 * Does nothing if `result` is no promise, because the press is done then.
 *
 * @param target the element, or the ids of records whose rows have `rowOf`
 */
export const showWaiting = (target: unknown, result: unknown): void => {
  if (!target || !(result instanceof Promise)) return
  const elements = Array.isArray(target) ? findRows(target) : [target as HTMLElement]
  // A second press usually does nothing and ends at once. The element waits for the first one.
  const idle = elements.filter(({ dataset }) => !dataset.waiting)
  if (!idle.length) return
  // See ui/theme/page.css.
  for (const { dataset } of idle) dataset.waiting = "true"
  // Called once for all elements, because each call would report a failure again.
  result.finally(() => {
    for (const { dataset } of idle) delete dataset.waiting
  })
}

/** Spread this into the row of a record, so that `showWaiting` finds it. */
export const rowOf = (id: string) => ({ dataSet: { row: id } })

const findRows = (ids: readonly string[]): HTMLElement[] =>
  [...document.querySelectorAll<HTMLElement>("[data-row]")].filter(({ dataset }) =>
    ids.includes(dataset.row!),
  )
