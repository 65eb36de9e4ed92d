import { showFocusedField } from "./showFocusedField"

/**
 * When the focused element disappears, browsers give the focus to the page, and screen readers start
 * again at its top. This gives the focus to what was around the element instead.
 */
export const keepFocus = (): void => {
  let around: readonly HTMLElement[] = []
  const restore = () => {
    if (!around.length || document.activeElement !== document.body) return
    const left = around
    around = []
    focusNearest(left)
  }
  document.addEventListener("focusin", ({ target }) => {
    // Not the whole screen: with the next Tab, browsers continue where the element was.
    around = listAround(target as HTMLElement).filter((element) => !element.matches("main"))
  })
  document.addEventListener("focusout", ({ target, relatedTarget }) => {
    const forget = () => {
      around = []
    }
    if (relatedTarget) return forget()
    // Some browsers send this event before they remove or hide the element. Otherwise the user has
    // pressed beside it, or closed the on-screen keyboard.
    queueMicrotask(() => (isShown(target as HTMLElement) ? forget() : restore()))
  })
  // Other browsers send no event.
  new MutationObserver(restore).observe(document.body, { childList: true, subtree: true })
}

/** The element and everything that contains it, up to its screen or dialog. */
export const listAround = (element: HTMLElement | null): readonly HTMLElement[] => {
  const around: HTMLElement[] = []
  for (let next = element; next; next = next.parentElement) {
    around.push(next)
    if (next.matches(WHOLE)) break
  }
  return around
}

/** Gives the focus to the first of these elements that is still shown. */
export const focusNearest = (around: readonly HTMLElement[]): void => {
  const place = around.find((element) => isShown(element) && isReadQuickly(element))
  if (!place) return
  if (!place.hasAttribute("tabindex") && !place.matches("input, textarea, select, button, a")) {
    place.tabIndex = -1
    // It can't be pressed, so it needs no frame.
    place.style.outlineStyle = "none"
    const leave = () => {
      place.removeAttribute("tabindex")
      place.style.outlineStyle = ""
    }
    place.addEventListener("blur", leave, { once: true })
  }
  place.focus({ preventScroll: true })
}

/** Moves the focus to the first field with an error, which screen readers read together with it. */
export const focusFirstError = (): void => {
  const fields = [...document.querySelectorAll<HTMLElement>('[aria-invalid="true"]')]
  fields.find(isShown)?.focus()
  showFocusedField()
}

const WHOLE = "main, dialog"

const isShown = (element: HTMLElement): boolean =>
  element.getClientRects().length > 0 &&
  getComputedStyle(element).visibility === "visible" &&
  !element.closest("[inert]")

/** Screen readers read all texts of an element that has the focus, unless it has a role. */
const isReadQuickly = (element: HTMLElement): boolean =>
  element.matches(`${WHOLE}, [role]`) || element.textContent.length < 200
