/**
 * Makes an element pale until a promise has ended, so that the user sees that their press was noticed.
 * Does nothing if `result` is no promise, because the press is done then.
 *
 * @param target the element, or a selector for several ones
 */
export const showWaiting = (target: unknown, result: unknown): void => {
  if (!target || !(result instanceof Promise)) return
  const elements =
    typeof target === "string"
      ? document.querySelectorAll<HTMLElement>(target)
      : [target as HTMLElement]
  // While the first press is still running, others usually do nothing and end at once.
  const idle = [...elements].filter(({ dataset }) => !dataset.waiting)
  if (!idle.length) return
  // See ui/theme/page.css.
  for (const { dataset } of idle) dataset.waiting = "true"
  // Called once for all elements, because each call would report a failure again.
  result.finally(() => {
    for (const { dataset } of idle) delete dataset.waiting
  })
}
