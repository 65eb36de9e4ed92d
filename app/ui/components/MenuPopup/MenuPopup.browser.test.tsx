/*
 * Tests the menu in a browser through a small host that owns its visibility, as a real caller
 * would. One test follows the order of closing and running an action, the other the geometry of
 * the opened menu.
 */
import { useState } from "react"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { Button } from "../Button"
import { MenuPopup, type MenuPopupProps } from "."

const menu = () => page.getByTestId("menu_popup")
const box = () => menu().element().getBoundingClientRect()

const Menu = (props: Partial<MenuPopupProps<{ id: string }>>) => {
  const [isVisible, setIsVisible] = useState(false)
  return (
    <>
      <Button title="Menu" onPress={() => setIsVisible(true)} />
      <MenuPopup {...props} isVisible={isVisible} close={() => setIsVisible(false)} />
    </>
  )
}
const open = () => page.getByRole("button", { name: "Menu" }).click()

test("the chosen action runs once, after the menu has closed", async () => {
  const onPress = vi.fn()
  render(<Menu actions={[{ title: "Leave", onPress }]} onPressProps={{ id: "7" }} />)
  await open()
  const leave = page.getByRole("button", { name: "Leave" }).element() as HTMLElement
  // Two clicks without a pause: the first clears `canChoose` in the menu, so the second is ignored
  // although the button still exists.
  leave.click()
  leave.click()
  await expect.poll(() => document.querySelector("dialog:popover-open")).toBeNull()
  // The dialog is closed already, but the action waits for the 200 ms of the fade.
  expect(onPress).not.toHaveBeenCalled()
  await expect.poll(() => onPress.mock.calls).toEqual([[{ id: "7" }]])
  await expect.element(menu()).not.toBeInTheDocument()

  await open()
  await userEvent.keyboard("{Escape}")
  await expect.element(menu()).not.toBeInTheDocument()
  expect(onPress).toHaveBeenCalledOnce()
})

test("a menu opens at the calculated position, measured each time, and stays on the screen", async () => {
  let touch = { pageX: 100, pageY: 300 }
  // Reads `touch` when it is called, so the same mock serves both positions.
  const calcPosition = vi.fn(({ width, height }) => ({
    top: touch.pageY - height,
    left: touch.pageX - width / 2,
  }))
  const actions = ["Mute", "Share", "Leave"].map((title) => ({ title }))
  const draw = () => render(<Menu actions={actions} calcPosition={calcPosition} data={touch} />)
  draw()
  await open()
  expect(calcPosition.mock.lastCall?.[0]).toMatchObject({ pageX: 100, width: 195 })
  expect(box().bottom).toBe(300)
  // The wanted left edge is 100 - 195 / 2 = 2.5, which is raised to the margin of 8.
  expect(box().left).toBe(8)
  await userEvent.keyboard("{Escape}")

  // Now the right edge would be at 385 + 97.5 = 482.5 and the bottom at 2000, so both are pulled
  // back to 8 from the edges of the window.
  touch = { pageX: 385, pageY: 2000 }
  draw()
  await open()
  expect(box().right).toBe(innerWidth - 8)
  expect(box().bottom).toBe(innerHeight - 8)
})
