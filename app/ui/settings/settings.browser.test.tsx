/*
 * Runs `SwitchRow` and `LinkRow` in a browser with real clicks and keys. `Sounds` keeps the saved
 * value and adds each save to `requests`, where the test settles it by hand. The list is never
 * emptied, so its indexes count from the start of the file.
 */
import { useState } from "react"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { LinkRow, SwitchRow } from "."

const control = page.getByRole("switch", { name: "Sounds" })

test("a switch changes at once, and shows the saved state after saving succeeds or fails", async () => {
  render(<Sounds />)
  await control.click()
  await expect.element(control).toBeChecked()
  requests[0]!.fail()
  await expect.element(control).not.toBeChecked()

  // After two quick presses, the second request waits for the first.
  await control.click()
  await control.click()
  // Both entries are first presses. The second quick press only changes the wanted state to false.
  expect(requests.map(({ isOn }) => isOn)).toEqual([true, true])
  await expect.element(control).not.toBeChecked()
  requests[1]!.succeed()
  // The loop in `useOptimisticSwitch` continues after the promise has resolved, so this request
  // appears a moment later.
  await expect.poll(() => requests[2]?.isOn).toBe(false)
  await expect.element(control).not.toBeChecked()
  requests[2]!.fail()
  // Request 1 saved true, so the failed change to false returns to true.
  await expect.element(control).toBeChecked()
})

test("the icon of a row can have its own action", async () => {
  const [open, share] = [vi.fn(), vi.fn()]
  const draw = (disabled: boolean) =>
    render(
      <LinkRow
        text="Invite"
        icon="chain-bold"
        iconAction={{ label: "Share", onPress: share }}
        onPress={open}
        disabled={disabled}
      />,
    )
  draw(false)
  const icon = page.getByRole("button", { name: "Share", exact: true })
  await icon.click()
  ;(icon.element() as HTMLElement).focus()
  await userEvent.keyboard("{Enter}")
  expect([open.mock.calls.length, share.mock.calls.length]).toEqual([0, 2])
  await page.getByText("Invite").click()
  expect(open).toHaveBeenCalledOnce()

  draw(true)
  // `force` clicks without waiting for the element to be enabled.
  await icon.click({ force: true })
  await page.getByText("Invite").click({ force: true })
  expect([open.mock.calls.length, share.mock.calls.length]).toEqual([1, 2])
})

const requests: { isOn: boolean; succeed: () => void; fail: () => void }[] = []

const Sounds = () => {
  const [value, setValue] = useState(false)
  const save = (isOn: boolean) =>
    new Promise<void>((resolve, reject) => {
      const succeed = () => {
        // Must come before `resolve`, because the switch then shows `value` again.
        setValue(isOn)
        resolve()
      }
      requests.push({ isOn, succeed, fail: reject })
    })
  return <SwitchRow text="Sounds" value={value} onChange={save} />
}
