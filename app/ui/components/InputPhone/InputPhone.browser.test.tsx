/*
 * Takes the primary view through one session: mount with a stored number, enter an international
 * one, then choose another country. The steps build on each other, and the reported value is
 * checked after each.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { InputPhone } from "."

const number = () => page.getByTestId("phone_container_input")
const countries = () => page.getByTestId("countries_ddl")

test("accepts a complete number and validates it for the selected country", async () => {
  const onSetValue = vi.fn()
  render(<InputPhone view="primary" phone="+358401234567" onSetValue={onSetValue} />)
  await expect.element(number()).toHaveFocus()
  // The number is split correctly but reported as invalid, because nothing has been edited yet.
  const first = { callingCode: "358", phone: "401234567", isPhoneValid: false }
  expect(onSetValue.mock.calls).toEqual([[expect.objectContaining(first)]])

  // The code selects Germany, and the national zero in brackets is dropped.
  await userEvent.fill(number(), "+49 (0)151 234 567 89")
  await expect.element(number()).toHaveValue("15123456789")
  await expect.element(page.getByTestId("country_code_input")).toHaveValue("+49")
  await expect.element(countries()).toHaveDisplayValue("Germany")
  expect(onSetValue).toHaveBeenLastCalledWith(
    expect.objectContaining({ callingCode: "49", phone: "15123456789", isPhoneValid: true }),
  )
  await expect.element(number()).toHaveAttribute("enterkeyhint", "go")

  // The digits stay and are checked again, now after +45.
  await userEvent.selectOptions(countries(), "Denmark")
  expect(onSetValue).toHaveBeenLastCalledWith(
    expect.objectContaining({ callingCode: "45", phone: "15123456789", isPhoneValid: false }),
  )
})
