/*
 * Checks in a real browser what `CollapseView` and the accordion promise beyond their markup: what
 * can be reached, who owns the state, and where a row lies while it unfolds. The tests draw again
 * with other props to play the part of the parent, and poll wherever a transition has to end
 * first.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { Accordion } from "./Accordion"
import { CollapseView } from "./CollapseView"
import { Text } from "./Text"

test("the content of a section can't be reached while the section is closed or its screen covered", async () => {
  const draw = (visibility?: "hidden") =>
    render(
      <div style={{ visibility }}>
        <Accordion title="People">
          <input aria-label="Name" />
        </Accordion>
      </div>,
    )
  draw()
  const header = page.getByRole("button", { name: "People" })
  await expect.element(header).toHaveAttribute("aria-expanded", "true")
  await header.click()
  // The closed content stays mounted, and only its `visibility` takes it out of the accessibility
  // tree. That property is part of the 300 ms transition, hence the polling.
  await expect.poll(() => page.getByRole("textbox").query()).toBeNull()
  await header.click()
  await expect.element(page.getByRole("textbox")).toBeVisible()
  // The open section sets no `visibility` of its own, so it inherits "hidden" from the element
  // around it.
  draw("hidden")
  await expect.poll(() => page.getByRole("textbox").query()).toBeNull()
})

test("with `isExpanded`, a press only calls `onToggle`", async () => {
  const onToggle = vi.fn()
  const draw = (isExpanded?: boolean) =>
    render(
      <CollapseView parent={<Text>Rooms</Text>} isExpanded={isExpanded} onToggle={onToggle}>
        <input />
      </CollapseView>,
    )
  const header = page.getByRole("button")
  draw(true)
  await header.click()
  // The state stays with the parent: the press reports `!isOpen`, here false, and the header
  // remains expanded until `draw(false)`.
  expect(onToggle).toHaveBeenLastCalledWith(false)
  await expect.element(header).toHaveAttribute("aria-expanded", "true")
  draw(false)
  await expect.element(header).toHaveAttribute("aria-expanded", "false")
})

test("content that unfolds can't be scrolled, so that a click hits the row below the pointer", async () => {
  const draw = (isExpanded: boolean) =>
    render(
      <CollapseView parent={<Text>Rooms</Text>} isExpanded={isExpanded}>
        <Text style={{ paddingTop: 200 }}>Allotment</Text>
      </CollapseView>,
    )
  const room = page.getByText("Allotment")
  const topOf = () => room.element().getBoundingClientRect().top
  draw(false)
  const top = topOf()
  draw(true)
  room.element().scrollIntoView({ block: "end" })
  expect(topOf()).toBe(top)
})
