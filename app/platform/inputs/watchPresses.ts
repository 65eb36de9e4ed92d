/**
 * Calls the listener before each press of a button, a row or a field, until the returned function is
 * called. Taps beside them do nothing, so they don't count.
 */
export const watchPresses = (listener: () => void): (() => void) => {
  const listen = ({ target }: Event) => {
    if (target instanceof Element && target.closest("a, button, input, textarea, [tabindex='0']"))
      listener()
  }
  window.addEventListener("click", listen, { capture: true })
  return () => window.removeEventListener("click", listen, { capture: true })
}
