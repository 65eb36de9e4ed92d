/*
 * Follows the button from its absence through its appearance to its removal.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { ButtonScrollTo } from "./ButtonScrollTo"

test("the button to the end of a list isn't rendered before it is needed", async () => {
  const button = page.getByRole("button")
  render(<ButtonScrollTo />)
  expect(button.query()).toBeNull()
  render(<ButtonScrollTo isVisible title="3" />)
  await expect.element(button).toHaveTextContent("3")
  render(<ButtonScrollTo />)
  // Polls, because the button first fades out and isn't gone at once.
  await expect.poll(() => button.query()).toBeNull()
})
