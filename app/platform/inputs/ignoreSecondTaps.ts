/**
 * Many people tap twice out of habit. If the first tap changes the screen, the second one hits
 * whatever is now in the same place. So this ignores a press that follows another one quickly and at
 * nearly the same point, if the button that was pressed first is no longer there.
 */
export const ignoreSecondTaps = (): void => {
  /** How the current press has begun. Keys and some assistive software click without a press. */
  let press: PointerEvent | undefined
  /** The last press that wasn't ignored, with the time at which it began. */
  let last: { time: number; click: MouseEvent; button: Element; isInSeries: boolean } | undefined

  const isSecondTap = ({ detail, target }: MouseEvent): boolean => {
    if (!press || !last) return false
    const { time, button } = last
    const { clientX, clientY } = last.click
    // For the mouse, the system knows what a double click is.
    const isQuick = press.pointerType === "mouse" ? detail > 1 : press.timeStamp - time < DOUBLE_TAP
    const distance = Math.hypot(press.clientX - clientX, press.clientY - clientY)
    if (!isQuick || distance > NEAR) return false
    // Browsers also press a button if the finger is slightly beside it. Most of them then give the
    // click a point on the button. In the others, at least the same button can be pressed again.
    const isStillThere =
      button.contains(target as Element) ||
      button.contains(document.elementFromPoint(clientX, clientY))
    return !isStillThere && !(last.isInSeries && isInSeries(target as Element))
  }

  const check = (event: MouseEvent) => {
    if (event.type === "pointerdown") press = event as PointerEvent
    if (isSecondTap(event)) {
      event.stopPropagation()
      event.preventDefault()
    } else if (event.type === "click" && press) {
      const target = event.target as Element
      const button = target.closest(BUTTONS) ?? target
      last = { time: press.timeStamp, click: event, button, isInSeries: isInSeries(target) }
    }
    if (event.type === "click") press = undefined
  }
  // On a busy phone, the screen may only change after the second press has begun, so each of its
  // events is checked.
  for (const type of ["pointerdown", "mousedown", "click"] as const)
    addEventListener(type, check, { capture: true })
  // After typing, a press always counts, because people send short messages quickly.
  addEventListener("beforeinput", () => (last = undefined), { capture: true })
}

/**
 * Marks buttons that users press one after the other at the same place, although each of them
 * disappears: after "Go back", the next screen has the same button.
 */
export const inSeries = { dataSet: { inSeries: true } }

const isInSeries = (element: Element): boolean => element.closest("[data-in-series]") !== null

const BUTTONS = "a, button, input, textarea, select, label, [tabindex]"

/** In ms, from one touch to the next. Slow double taps take 400 ms. */
const DOUBLE_TAP = 500

/** In points. More than a finger wobbles, but less than the height of a row. */
const NEAR = 40
