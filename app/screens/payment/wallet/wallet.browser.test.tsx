/*
 * Draws each wallet panel idle and then busy, to check that a press reaches the handler once and
 * that a running payment disables the button.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { ApplePay, GooglePay } from "."

test.each([
  ["Google Pay", GooglePay],
  ["Apple Pay", ApplePay],
])("the button for %s can't be pressed during a payment", async (name, Panel) => {
  const pay = vi.fn()
  const draw = (isBusy: boolean) =>
    render(<Panel isOpen isBusy={isBusy} onBack={() => {}} onPressPaymentMethod={pay} />)
  draw(false)
  // A locator searches again at each use, so it also finds the button after the second drawing.
  const button = page.getByRole("button", { name, exact: true }).last()
  await button.click()
  expect(pay).toHaveBeenCalledOnce()
  draw(true)
  await expect.element(button).toBeDisabled()
})
