import { isWriting } from "./onScreenKeyboard"

/**
 * Sets `data-uses-keys` on the page while the user moves with the keyboard. Only then, `page.css` shows
 * which element has the focus. Browsers would also show it after typing on a phone, for instance when
 * the user goes back and the focus returns to the pressed row.
 */
export const markKeyboardUse = (): void => {
  const mark = (isUsed: boolean) => document.documentElement.toggleAttribute(ATTRIBUTE, isUsed)
  const moves = (key: string) => !isWriting() || key === "Tab" || key === "Escape"
  addEventListener("keydown", ({ key }) => mark(moves(key)), true)
  addEventListener("pointerdown", () => mark(false), true)
}

const ATTRIBUTE = "data-uses-keys"
