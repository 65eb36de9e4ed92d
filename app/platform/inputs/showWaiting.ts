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
  for (const { dataset } of elements) {
    // While the first press is still running, others usually do nothing and end at once.
    if (dataset.waiting) continue
    // See ui/theme/page.css.
    dataset.waiting = "true"
    result.finally(() => delete dataset.waiting)
  }
}
