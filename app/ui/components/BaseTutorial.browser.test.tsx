/*
 * Walks through a tutorial of three pages in a real browser, forwards, back and forwards again,
 * and counts the calls of the close handler.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { BaseTutorial } from "./BaseTutorial"

const data = ["One", "Two", "Three"].map((title) => ({
  image: "/icon-192.png",
  title,
  description: "Tips",
}))
const button = (name: string) => page.getByRole("button", { name, exact: true })

test("shows the pages one by one, can be swiped back, and closes after the last", async () => {
  const onClose = vi.fn()
  render(<BaseTutorial data={data} onClose={onClose} />)
  await button("Next").click()
  await expect.element(page.getByText("Two")).toBeInViewport({ ratio: 0.9 })
  await button("Next").click()
  await expect.element(button("Ok")).toBeVisible()
  // Scrolling back stands in for a swipe. The button must follow the visible page, not the number
  // of presses.
  page.getByText("Two").element().scrollIntoView()
  await expect.element(button("Next")).toBeVisible()
  await button("Next").click()
  expect(onClose).not.toHaveBeenCalled()
  await button("Ok").click()
  await button("Cancel").click()
  // One call from Ok and one from Cancel: the mock doesn't hide the dialog, so both buttons stay
  // usable.
  expect(onClose).toHaveBeenCalledTimes(2)
})
