import type { ReactNode } from "react"
import { flushSync } from "react-dom"
import { createRoot, type Root } from "react-dom/client"
import { afterEach, vi } from "vitest"
import { noop } from "@/foundation"
import { currentAlert, removeAlert } from "@/platform/dialogs/alerts"

let root: Root | undefined

/** Renders synchronously and replaces the test's earlier render. It is unmounted after the test. */
export const render = (element: ReactNode): void => {
  if (!root) {
    const page = document.body.appendChild(document.createElement("div"))
    page.style.cssText =
      "display: flex; position: relative; top: var(--visible-top, 0); height: var(--visible-height, 100vh)"
    root = createRoot(page)
  }
  const current = root
  flushSync(() => current.render(element))
}

afterEach(async () => {
  root?.unmount()
  root = undefined
  // Some dialogs have their own React root, which removes them when they have faded out.
  await vi.waitUntil(() => !document.querySelector("dialog:not(:popover-open)")).catch(noop)
  document.body.replaceChildren()
  // An alert that is still open would cover the next test's render.
  for (let alert = currentAlert(); alert; alert = currentAlert()) removeAlert(alert)
})
