/**
 * Ignores presses of a button until it has been in the same place for half a second. Otherwise, a tap
 * while a late list moves the page presses a button that the user hasn't seen there yet. Use it for
 * everything that pays, publishes or deletes.
 *
 * Scrolling doesn't count as a move, because users do it on purpose. If the same button gets another
 * meaning, give it another `key`.
 */
export const ignoreHastyPresses = (element: Element): (() => void) => {
  let place = findPlace(element)
  let restsSince = performance.now()
  const look = () => {
    const next = findPlace(element)
    if (next !== place) restsSince = performance.now()
    place = next
  }
  const check = (event: Event) => {
    if (event instanceof KeyboardEvent && event.key !== "Enter" && event.key !== " ") return
    look()
    if (performance.now() - restsSince >= timeAtRest) return
    event.stopPropagation()
    event.preventDefault()
  }
  const timer = setInterval(look, INTERVAL)
  for (const type of PRESSES) element.addEventListener(type, check, { capture: true })
  return () => {
    clearInterval(timer)
    for (const type of PRESSES) element.removeEventListener(type, check, { capture: true })
  }
}

/** The same as the `ref` of an element or a `View`. */
export const guardPresses = (element: unknown): (() => void) | undefined =>
  element ? ignoreHastyPresses(element as Element) : undefined

/** For tests that press buttons as soon as they appear. */
export const setTimeAtRest = (milliseconds: number): void => {
  timeAtRest = milliseconds
}

let timeAtRest = 500

/** In ms. */
const INTERVAL = 100
const PRESSES = ["click", "keydown"]

const findPlace = (element: Element): string => {
  const { left, top, width, height } = element.getBoundingClientRect()
  let [x, y] = [left, top]
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    x += parent.scrollLeft
    y += parent.scrollTop
  }
  return [x, y, width, height].map(Math.round).join()
}
