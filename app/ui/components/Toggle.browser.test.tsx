/*
 * Checks in a browser how the switch combines its own state with its props, and how a checkbox and
 * a radio react to a press on their text. In both tests one `onChange` mock lives through all
 * renders, so the final count also proves that later steps added no call.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Checkbox, Radio, Text, Toggle, type ToggleProps } from "."

const control = () => page.getByRole("switch")

test("switches when it is pressed and when its parent changes the value", async () => {
  const onChange = vi.fn()
  const draw = (given: ToggleProps) => render(<Toggle {...given} onChange={onChange} />)
  draw({ defaultValue: true })
  await expect.element(control()).toBeChecked()
  await control().click()
  expect(onChange).toHaveBeenCalledExactlyOnceWith(false)
  // The same `defaultValue` as before isn't a change, so the switch keeps the state from the
  // press. Only going through `false` and back to `true` turns it on again.
  draw({ defaultValue: true })
  await expect.element(control()).not.toBeChecked()
  draw({ defaultValue: false })
  draw({ defaultValue: true })
  await expect.element(control()).toBeChecked()
  draw({ value: false })
  await expect.element(control()).not.toBeChecked()
  expect(onChange).toHaveBeenCalledOnce()
})

test("pressing the text of a choice selects it, unless the choice is locked", async () => {
  const onChange = vi.fn()
  const press = () => page.getByText("Paid").click({ force: true })
  const text = <Text>Paid</Text>
  render(
    <Checkbox isChecked onChange={onChange}>
      {text}
    </Checkbox>,
  )
  await expect.element(page.getByRole("button", { name: "Paid", pressed: true })).toBeVisible()
  await press()
  expect(onChange).toHaveBeenCalledExactlyOnceWith(false)
  // A radio that is already selected counts as locked, just like a disabled one.
  for (const locked of [{ defaultChecked: true }, { isDisabled: true }]) {
    render(
      <Radio {...locked} onChange={onChange}>
        {text}
      </Radio>,
    )
    await press()
  }
  expect(onChange).toHaveBeenCalledOnce()
})
