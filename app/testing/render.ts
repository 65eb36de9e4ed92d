import type { ReactNode } from "react"
import { flushSync } from "react-dom"
import { createRoot, type Root } from "react-dom/client"
import { afterEach } from "vitest"
import { currentAlert, removeAlert } from "@/platform/dialogs/alerts"

let root: Root | undefined

/** Draws at once, in place of what the same test has drawn before. It goes when the test ends. */
export const render = (element: ReactNode): void => {
  if (!root) {
    const page = document.body.appendChild(document.createElement("div"))
    page.style.cssText = "display: flex; height: 100vh"
    root = createRoot(page)
  }
  const current = root
  flushSync(() => current.render(element))
}

afterEach(() => {
  root?.unmount()
  root = undefined
  document.body.replaceChildren()
  // One that nobody has answered would lie over what the next test draws.
  for (let alert = currentAlert(); alert; alert = currentAlert()) removeAlert(alert)
})
