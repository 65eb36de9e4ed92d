/** Ignores taps on the element during the next milliseconds. Returns a function that ends it. */
export const ignoreTaps = (element: unknown, duration: number): (() => void) => {
  const view = element as Element
  const end = performance.now() + duration
  const check = (event: Event) => {
    // On a busy phone, the time at which the event arrives is later than that of the tap.
    if ((event as PointerEvent).pointerType !== "touch" || event.timeStamp > end) return
    event.stopPropagation()
    event.preventDefault()
  }
  view.addEventListener("click", check, { capture: true })
  return () => view.removeEventListener("click", check, { capture: true })
}
