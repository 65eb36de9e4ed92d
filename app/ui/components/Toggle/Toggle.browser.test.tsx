/*
 * Checks in a browser the switch, a row with a switch or an icon at its end, and the choices. The
 * main concern is who receives a press: the control, the row around it, or nobody if it is locked.
 * Mocks are kept across renders within a test, so the expected counts add up from step to step.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { Checkbox, InfoLabelWithAction, Radio, Text, Toggle, type ToggleProps } from ".."

const control = () => page.getByRole("switch")

test("moves when pressed and when its owner changes what it gives", async () => {
  const onChange = vi.fn()
  const draw = (given: ToggleProps) => render(<Toggle {...given} onChange={onChange} />)
  draw({ defaultValue: true })
  await expect.element(control()).toBeChecked()
  await control().click()
  expect(onChange).toHaveBeenCalledExactlyOnceWith(false)
  // Repeating the same `defaultValue` must not undo the user's press.
  draw({ defaultValue: true })
  await expect.element(control()).not.toBeChecked()
  draw({ defaultValue: false })
  draw({ defaultValue: true })
  await expect.element(control()).toBeChecked()
  // `defaultValue` disappears in this step, which changes nothing by itself. The new `value` turns
  // the switch off, and `onChange` stays silent because only presses are reported.
  draw({ value: false })
  await expect.element(control()).not.toBeChecked()
  expect(onChange).toHaveBeenCalledOnce()
})

test("what stands in a row that can be pressed doesn't press the row", async () => {
  const [onPress, onAction] = [vi.fn(), vi.fn()]
  const draw = (rest: object) =>
    render(
      <InfoLabelWithAction
        text="Sounds"
        labelTestName="row"
        actionTestName="action"
        {...{ onPress, onAction }}
        {...rest}
      />,
    )
  draw({ toggle: true })
  await page.getByTestId("action").click()
  ;(control().element() as HTMLElement).focus()
  // Space presses the focused switch. It was turned on by the click before, so this reports
  // `false`.
  await userEvent.keyboard(" ")
  expect(onAction.mock.calls).toEqual([[true], [false]])
  draw({ iconName: "pencil" })
  await page.getByTestId("action").click()
  expect(onAction).toHaveBeenCalledTimes(3)
  // Covers all three presses so far, by mouse and by key: none of them may reach the row.
  expect(onPress).not.toHaveBeenCalled()
  await page.getByText("Sounds").click()
  expect(onPress).toHaveBeenCalledOnce()

  // Disabling applies to the row as well as its switch. `force` lets the clicks go ahead without
  // waiting for the elements to be enabled, and the counts stay at 1 and 3.
  draw({ toggle: true, disabled: true })
  await page.getByTestId("action").click({ force: true })
  await page.getByTestId("row").click({ force: true })
  expect([onPress.mock.calls.length, onAction.mock.calls.length]).toEqual([1, 3])
})

test("a choice can be pressed by its text too, unless it is locked", async () => {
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
  // Neither radio may report a press: the first is already selected, the second is disabled. The
  // one call counted below is the checkbox's.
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
