/*
 * Drives the alert host in a page with clicks and keys. Before each test, a new root gets its own
 * host; the test then queues alerts with `showAlert` and finds them by their accessible roles and
 * names. The queue is kept outside React and outlasts a root, so a test has to answer or dismiss
 * what it has shown. The cleanup relies on that: it waits until no dialog is left before it
 * unmounts the root.
 */
import { createRoot, type Root } from "react-dom/client"
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { ignoreSecondTaps } from "@/platform/inputs"
import { type Alert, AlertHost, Layer, showAlert } from "."

ignoreSecondTaps()

let root: Root
/**
 * Lies below the alerts and outside the React root. One test stretches it over the whole page to
 * catch presses that fall through.
 */
const opener = document.createElement("button")
const alert = () => page.getByRole("alertdialog")
/**
 * `exact` keeps a short name such as "No" from also matching a longer label that contains it.
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).click()

beforeEach(() => {
  document.body.append(opener)
  root = createRoot(document.body.appendChild(document.createElement("div")))
  root.render(<AlertHost />)
})
afterEach(async () => {
  // While an alert fades out, it has no role any more but is still in the page.
  await expect.poll(() => document.querySelector("dialog")).toBeNull()
  root.unmount()
  document.body.replaceChildren()
})

/**
 * "No" at index 0 has the `cancel` role, "Yes" at index 1 has none. Both have spies, so a test can
 * tell which answer was given.
 */
const question = (title: string): Alert => ({
  title,
  message: "Really?",
  buttons: [
    { label: "No", role: "cancel", onPress: vi.fn() },
    { label: "Yes", onPress: vi.fn() },
  ],
})

test("alerts are queued until the host is mounted, then shown one by one", async () => {
  root.render(null)
  const [first, second] = [question("First"), question("Second")]
  showAlert(first)
  showAlert(second)
  root.render(<AlertHost />)

  await expect.element(alert()).toHaveAccessibleName("First")
  await expect.element(alert()).toHaveAccessibleDescription("Really?")
  await press("Yes")
  expect(first.buttons[1]?.onPress).toHaveBeenCalledOnce()
  await expect.element(alert()).toHaveAccessibleName("Second")
  await press("No")
  expect(second.buttons[0]?.onPress).toHaveBeenCalledOnce()
  expect(second.buttons[1]?.onPress).not.toHaveBeenCalled()
})

test("a double tap neither repeats the action nor answers the next alert", async () => {
  const [first, second] = [question("First"), question("Second")]
  showAlert(first)
  showAlert(second)
  await expect.element(alert()).toHaveAccessibleName("First")
  const yes = page.getByRole("button", { name: "Yes" }).element() as HTMLElement
  // Both clicks happen in the same task, so the second one arrives before React has rendered the
  // first answer.
  yes.click()
  yes.click()
  expect(first.buttons[1]?.onPress).toHaveBeenCalledOnce()
  await expect.element(alert()).toHaveAccessibleName("Second")
  expect(second.buttons[1]?.onPress).not.toHaveBeenCalled()
  await press("No")
})

test("an answered alert doesn't come back if the host is mounted again", async () => {
  showAlert(question("Leave group"))
  await press("Yes")
  // The host can disappear before the fade-out ends, and then `onClosed` doesn't remove the alert.
  // The cleanup of the dialog's effect has to take it out of the queue.
  root.render(null)
  await expect.poll(() => document.querySelector("dialog")).toBeNull()
  root.render(<AlertHost />)
  showAlert(question("Next"))
  await expect.element(alert()).toHaveAccessibleName("Next")
  await press("No")
})

test("a double tap doesn't press what is below the alert", async () => {
  const onPress = vi.fn()
  // Fills the page, so that a second click that gets past the closing alert would land on this
  // button.
  opener.style.cssText = "position: fixed; inset: 0; width: 100%"
  opener.addEventListener("click", onPress, { once: true })
  showAlert(question("Leave group"))
  await expect.element(alert()).toBeVisible()
  await page.getByRole("button", { name: "Yes" }).dblClick()
  await expect.element(alert()).not.toBeInTheDocument()
  expect(onPress).not.toHaveBeenCalled()
  opener.style.cssText = ""
})

test.each([
  ["Escape", () => userEvent.keyboard("{Escape}")],
  [
    "a tap outside",
    async () => {
      // Sooner, it could be meant for what was there before.
      await new Promise((resolve) => setTimeout(resolve, 300))
      // The position is relative to the dialog element, which extends beyond its visible panel, so
      // a point near its corner counts as outside.
      await alert().click({ position: { x: 5, y: 5 } })
    },
  ],
])("%s cancels a question", async (_, dismiss) => {
  const alertShown = question("Leave group")
  showAlert(alertShown)
  await expect.element(alert()).toBeVisible()
  await dismiss()
  await expect.element(alert()).not.toBeInTheDocument()
  // Dismissing counts as pressing the button with the `cancel` role, so its handler runs too.
  expect(alertShown.buttons[0]?.onPress).toHaveBeenCalledOnce()
  expect(alertShown.buttons[1]?.onPress).not.toHaveBeenCalled()
})

test("an alert that must be answered can't be dismissed", async () => {
  const resume = vi.fn()
  // The only button has an action and no `cancel` role, so a dismissal has no answer that it could
  // give.
  showAlert({ title: "Invalid QR Code", buttons: [{ label: "OK", onPress: resume }] })
  await expect.element(alert()).toBeVisible()
  await alert().click({ position: { x: 5, y: 5 } })
  // A browser may let the page refuse the first Escape but not further ones in a row, so a single
  // press wouldn't prove that the alert stays.
  for (let i = 0; i < 4; i++) await userEvent.keyboard("{Escape}")
  await expect.element(alert()).toBeVisible()
  expect(resume).not.toHaveBeenCalled()
  await press("OK")
  expect(resume).toHaveBeenCalledOnce()
})

test("the focus moves into the alert, stays there and returns, even above another dialog", async () => {
  const closeSheet = vi.fn()
  const draw = (isSheetOpen: boolean) =>
    root.render(
      <>
        <Layer isOpen={isSheetOpen} onDismiss={closeSheet}>
          <input aria-label="Name" />
        </Layer>
        <AlertHost />
      </>,
    )
  draw(true)
  const name = page.getByLabelText("Name")
  await name.click()
  showAlert(question("Leave group"))
  await expect.element(alert()).toBeVisible()
  const field = name.element() as HTMLElement
  expect(alert().element().contains(document.activeElement)).toBe(true)
  // The selector matches once an ancestor of the field is inert, which shuts off the whole sheet
  // below the alert.
  await expect.poll(() => field.matches("[inert] *")).toBe(true)
  await userEvent.keyboard("{Tab}{Tab}")
  // An inert field can't take the focus, so this call must leave it on "Yes", where the two tabs
  // have put it.
  field.focus()
  await expect.element(page.getByRole("button", { name: "Yes" })).toHaveFocus()

  // Escape must reach only the uppermost layer: it cancels the question, while the sheet stays
  // open and its field gets the focus back.
  await userEvent.keyboard("{Escape}")
  await expect.element(name).toHaveFocus()
  expect(closeSheet).not.toHaveBeenCalled()
  // The sheet is a dialog too, and the cleanup waits until none is left.
  draw(false)
})

test("long labels are stacked and everything fits a small phone", async () => {
  await page.viewport(320, 568)
  document.documentElement.style.fontSize = "200%"
  // Three buttons are more than the two that fit side by side, so the host uses its stacked
  // layout.
  showAlert({
    title: "Zahlungsinformationen",
    message: "Sie haben keinen Betrag für diesen Termin angegeben. ".repeat(5),
    buttons: [
      { label: "Betrag eingeben" },
      { label: "Продолжить без напоминания" },
      { label: "Nicht mehr daran erinnern" },
    ],
  })
  await expect.element(alert()).toBeVisible()
  for (const element of document.querySelectorAll("dialog, dialog *")) {
    // Text that sticks out of its box to the side makes `scrollWidth` larger than `clientWidth`.
    expect(element.scrollWidth).toBeLessThanOrEqual(element.clientWidth)
    if (element.tagName !== "BUTTON") continue
    expect(element.scrollHeight).toBeLessThanOrEqual(element.clientHeight)
  }
  await press("Nicht mehr daran erinnern")
  // The root's style and the size of the page outlast a test, so both are set again.
  document.documentElement.style.fontSize = ""
  await page.viewport(390, 844)
})
