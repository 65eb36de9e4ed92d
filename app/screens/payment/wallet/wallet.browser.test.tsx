import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { ApplePay, GooglePay } from "."

test.each([
  ["Google Pay", GooglePay],
  ["Apple Pay", ApplePay],
])("the button for %s can be pressed again once the payment has ended", async (name, Panel) => {
  let end!: () => void
  const pay = vi.fn(() => new Promise<void>((resolve) => (end = resolve)))
  render(<Panel isOpen onBack={() => {}} onPressPaymentMethod={pay} />)
  const button = page.getByRole("button", { name, exact: true }).last()
  await button.click()
  await expect.element(button).toBeDisabled()
  end()
  await expect.element(button).toBeEnabled()
  await button.click()
  expect(pay).toHaveBeenCalledTimes(2)
})
