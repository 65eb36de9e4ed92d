/*
 * Uses the card form in a browser as a user does: types, presses the return key, pastes and pays.
 * Each test gets a newly mounted and open form, and within a test a further draw only changes the
 * props, so the typed values stay. The two callbacks are shared mocks that are cleared before each
 * test.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { PaymentType } from "@/foundation"
import { render } from "@/testing/render"
import type { CardProps } from "../types"
import { Card } from "."

const props = {
  paymentType: PaymentType.PaidLike,
  payTitle: "Pay",
  onBack: vi.fn(),
  onPaymentProcess: vi.fn<CardProps["onPaymentProcess"]>(),
}
const draw = (isOpen: boolean, isBusy = false) =>
  render(<Card {...props} isOpen={isOpen} isBusy={isBusy} />)
const field = (name: string) => page.getByRole("textbox", { name })
const pay = page.getByRole("button", { name: "Pay", exact: true })

beforeEach(async () => {
  vi.clearAllMocks()
  // Removes the form of the previous test. Without this, the next draw would update the same
  // component and keep its values.
  render(null)
  draw(true)
  await expect.element(field("Card number")).toBeVisible()
})

/** The return key leads from field to field. */
const fill = async (expiry = "1240") => {
  await field("Card number").click()
  // The expiry is typed as four digits, and the form adds the slash: "1240" becomes "12/40".
  await userEvent.keyboard(`42424242{Enter}${expiry}{Enter}123{Enter}Ann`)
  await field("Zip code").fill("10001")
  // The number is finished last: "4242 4242" is there by now, and eight more digits make it
  // sixteen.
  await field("Card number").click()
  await userEvent.keyboard("42424242")
}

test("the data of the form is used to pay, and can't be changed meanwhile", async () => {
  await expect.element(pay).toBeDisabled()
  await fill()
  // The box is ticked at first, so this click turns saving off.
  await page.getByText("Save card").click()
  await pay.click()
  expect(props.onPaymentProcess).toHaveBeenCalledExactlyOnceWith({
    savePaymentMethod: false,
    paymentParams: {
      card: { number: "4242 4242 4242 4242", cvc: "123", expMonth: 12, expYear: 40 },
      billingDetails: { name: "Ann", address: { country: "US", postalCode: "10001" } },
    },
  })
  draw(true, true)
  await expect.element(field("Card number")).toHaveAttribute("readonly")
  draw(true)
  await expect.element(field("Card number")).not.toHaveAttribute("readonly")
})

test("a wrong field gets the focus, and the form keeps its values while it is hidden", async () => {
  // December 2020 is in the past. The button is enabled all the same, because it only asks for
  // five characters, and the date itself is checked on pressing.
  await fill("1220")
  await pay.click()
  await expect.element(field("MM/YY")).toHaveAccessibleDescription("Invalid date")
  await expect.element(field("MM/YY")).toHaveFocus()
  expect(props.onPaymentProcess).not.toHaveBeenCalled()

  await page.getByRole("button", { name: "Credit card" }).click()
  expect(props.onBack).toHaveBeenCalledOnce()
  // The values are state of Card, which stays mounted while its panel is closed.
  draw(false)
  await expect.poll(() => field("Card number").query()).toBeNull()
  draw(true)
  await expect.element(field("Card number")).toHaveValue("4242 4242 4242 4242")
})

test("a number with blanks can be pasted over a shorter one", async () => {
  await field("Card number").fill("378282246310005")
  await expect.element(field("Card number")).toHaveValue("3782 822463 10005")
  ;(field("Card number").element() as HTMLInputElement).select()
  // Replaces the selection in a single input event, as pasting does. The text has 19 characters,
  // but only its 16 digits count. A maximum length taken from the shorter card would cut it off.
  document.execCommand("insertText", false, "4242 4242 4242 4242")
  await expect.element(field("Card number")).toHaveValue("4242 4242 4242 4242")
})

test("browsers recognise the fields, and the caret stays in place between groups", async () => {
  // The list has a postal code because the form starts with a country that has this field.
  const kinds = [...document.querySelectorAll("input")].map(({ autocomplete }) => autocomplete)
  expect(kinds).toEqual(["cc-number", "cc-exp", "cc-csc", "cc-name", "postal-code"])
  await userEvent.selectOptions(page.getByLabelText("Country"), "Canada")
  await expect.element(field("Postal Code")).not.toHaveAttribute("inputmode", "numeric")

  await field("Card number").fill("42421111")
  const number = field("Card number").element() as HTMLInputElement
  // The caret is behind "424". The first 9 gives "4249 2111 1" and the second has to follow it,
  // across the blank. A caret that jumped to the end would give "4249 2111 19" instead.
  number.setSelectionRange(3, 3)
  await userEvent.keyboard("99")
  expect(number.value).toBe("4249 9211 11")
})
