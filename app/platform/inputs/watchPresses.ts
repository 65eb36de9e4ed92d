/** Calls the listener before each press on the page, until the returned function is called. */
export const watchPresses = (listener: () => void): (() => void) => {
  window.addEventListener("click", listener, { capture: true })
  return () => window.removeEventListener("click", listener, { capture: true })
}
