/*
 * Checks in a browser when `AchForm` reports its values, and that it reports them trimmed while
 * the fields keep the typed spaces.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { AchForm } from "."

const field = (name: string) => page.getByRole("textbox", { name, exact: true })

test("reports all changes when the user pauses typing, or at once when a field loses the focus", async () => {
  const onSetValue = vi.fn()
  render(<AchForm onSetValue={onSetValue} accountNumber="123" />)
  // Only `accountNumber` was passed; the repeated field starts as a copy of it.
  await expect.element(field("Repeat Account number")).toHaveValue("123")
  await expect.element(field("Routing Number")).toHaveFocus()
  await userEvent.keyboard("01")
  await userEvent.fill(field("Bank Name"), " First Bank ")
  const value = {
    bankName: "First Bank",
    accountNumber: "123",
    routingNumber: "01",
    repeatAccountNumber: "123",
    achAccountType: "CHECKING_ACCOUNT",
  }
  // Polls, because the report can come from the timer after the typing pause.
  await expect.poll(() => onSetValue.mock.lastCall).toEqual([value])
  await expect.element(field("Bank Name")).toHaveValue(" First Bank ")

  onSetValue.mockClear()
  await page.getByText("Savings account").click()
  await userEvent.fill(field("Bank Name"), "Second")
  const next = { ...value, bankName: "Second", achAccountType: "SAVINGS_ACCOUNT" }
  ;(field("Bank Name").element() as HTMLElement).blur()
  expect(onSetValue).toHaveBeenLastCalledWith(next)
  const count = onSetValue.mock.calls.length
  // 300 ms is longer than the form's pause of 200 ms, so a timer left over from the last change
  // has fired by then. It must not report the same values twice.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(onSetValue).toHaveBeenCalledTimes(count)
})
