/*
 * Takes an address from the United States to Germany and back, to check what `AddressForm` reports
 * at each step.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { AddressForm } from "."

test("only an address in the United States has a state, and the form keeps it while abroad", async () => {
  const onSetValue = vi.fn()
  // The form has no fields for `id` and `isMain`, yet each report has to contain them.
  const address = { id: "1", isMain: true, country: "US", state: "AL", cityName: "Mobile" }
  render(<AddressForm address={address} onSetValue={onSetValue} />)
  // Mounting isn't a change, so nothing is reported yet.
  expect(onSetValue).not.toHaveBeenCalled()
  const [country, state] = [page.getByLabelText("Country"), page.getByLabelText("State")]
  await userEvent.selectOptions(country, "Germany")
  const { state: _, ...abroad } = address
  expect(onSetValue).toHaveBeenLastCalledWith({ ...abroad, country: "DE" })
  expect(state.query()).toBeNull()
  await userEvent.selectOptions(country, "United States")
  // The state was missing from the report for Germany, but the form's own values still have it.
  await expect.element(state).toHaveDisplayValue("AL")
  await userEvent.fill(page.getByLabelText("Zip code"), "36601")
  await userEvent.fill(page.getByLabelText("Street name"), "Third Street Long")
  expect(onSetValue).toHaveBeenLastCalledWith({
    ...address,
    zipCode: "36601",
    streetName: "Third Street Long",
  })
})
