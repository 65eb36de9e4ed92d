/*
 * Tests the header through its accessible names and measured edges, with a mock in place of the
 * router.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { bindNavigation, type Router } from "@/platform/navigation"
import { render } from "@/testing/render"
import { Header, Screen, Text } from ".."

test("the back icon closes the screen, unless `onBack` is set", async () => {
  const [back, onBack] = [vi.fn(), vi.fn()]
  // The default `onBack` looks up the navigation only when pressed, so the mock has to be bound
  // before the click.
  bindNavigation({ back } as Partial<Router> as Router)
  render(<Header backType="ARROW" leftComponent={<Text>Left</Text>} />)
  // `backType` takes precedence over `leftComponent`.
  expect(page.getByText("Left").query()).toBeNull()
  await page.getByRole("button", { name: "Go back" }).click()
  expect(back).toHaveBeenCalledOnce()

  render(<Header backType="CROSS" onBack={onBack} />)
  await page.getByRole("button", { name: "Go back" }).click()
  expect(onBack).toHaveBeenCalledOnce()
  // Still the one call from the first header: `onBack` replaces the default instead of adding to
  // it.
  expect(back).toHaveBeenCalledOnce()
  bindNavigation(undefined)
})

test("a long title leaves space for the buttons, even on a small phone", async () => {
  await page.viewport(320, 568)
  render(
    <Screen>
      <Header
        backType="ARROW"
        centerComponent={<Text numberOfLines={1}>{"Zahlungsinformationen ".repeat(9)}</Text>}
        rightComponent={<Text>Save</Text>}
      />
    </Screen>,
  )
  const edge = (text: string) => page.getByText(text).element().getBoundingClientRect().right
  // The bar is 320 wide and has a right padding of 12, so its last button ends at 308.
  expect(edge("Save")).toBe(308)
  expect(edge("Zahlung")).toBeLessThan(280)
  await page.viewport(390, 844)
})
