/*
 * Checks in a real browser how `Select` behaves when its `value` matches none of the items.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { Select } from "."

const picker = () => page.getByRole("combobox")

test("preselects nothing if the value isn't among the items, so that each item can be chosen", async () => {
  const onChange = vi.fn()
  const items = [
    { label: "One", value: 1 },
    { label: "Two", value: 2 },
  ]
  render(<Select accessibilityLabel="Size" items={items} value={3} onChange={onChange} />)
  await expect.element(picker()).toHaveDisplayValue("")
  await userEvent.selectOptions(picker(), "One")
  expect(onChange).toHaveBeenLastCalledWith(1)
  // The test never passes the chosen value back, so `value` is still 3 and the picker must show
  // nothing again.
  await expect.element(picker()).toHaveDisplayValue("")
})
