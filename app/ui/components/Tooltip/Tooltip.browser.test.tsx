/*
 * Runs both kinds of popup in a real browser through the same steps: closed, open, closed by a
 * press and closed by Escape. A further test changes the window size under an open `Tooltip`.
 * `draw` renders the same tree with another `isOpen`, as a parent would.
 */
import { View } from "react-native"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { Text } from "../Text"
import { TouchableOpacity } from "../Touchable"
import { SlideTooltip, Tooltip, type TooltipProps } from "."

const onPressMessage = vi.fn()
const onClose = vi.fn()
const popup = () => page.getByText("Reply")
/**
 * Of two matches, the last is the copy in the popup.
 */
const top = (text: string) => page.getByText(text).last().element().getBoundingClientRect().top

const draw = (isOpen: boolean, Kind: typeof Tooltip | typeof SlideTooltip, props?: TooltipProps) =>
  render(
    <View style={{ paddingTop: 100 }}>
      <Kind {...props} isOpen={isOpen} onClose={onClose} content={<Text>Reply</Text>}>
        <TouchableOpacity onPress={onPressMessage}>
          <Text>Hello</Text>
        </TouchableOpacity>
      </Kind>
    </View>,
  )

test.each([
  ["anchored", Tooltip],
  ["docked", SlideTooltip],
])("a popup that is %s shows its children again, and calls `onClose` once", async (_, Kind) => {
  draw(false, Kind)
  await expect.element(popup()).not.toBeInTheDocument()
  draw(true, Kind)
  await expect.element(popup()).toBeVisible()
  expect(page.getByText("Hello").all()).toHaveLength(2)

  // A press on the message only closes the popup.
  await page.getByRole("button", { name: "Close" }).click({ position: { x: 20, y: 105 } })
  // `useAnchor` also closes when `isOpen` becomes false. The press has closed the popup already,
  // so this must not call `onClose` a second time.
  draw(false, Kind)
  await expect.element(popup()).not.toBeInTheDocument()
  expect(onClose).toHaveBeenCalledOnce()
  expect(onPressMessage).not.toHaveBeenCalled()

  draw(true, Kind)
  await userEvent.keyboard("{Escape}")
  await expect.poll(() => onClose).toHaveBeenCalledTimes(2)
  // Both runs share this mock, and each counts from 0.
  onClose.mockClear()
})

test("an open popup stays beside its children when the window is resized", async () => {
  draw(true, Tooltip, { allowChildInteraction: true })
  await expect.poll(() => top("Hello")).toBe(100)
  await expect.poll(() => top("Reply")).toBeGreaterThan(100)
  // The children end below 100, and with the 48 that `placeTooltip` keeps free this exceeds 120,
  // so the popup has to change to the side above.
  await page.viewport(390, 120)
  await expect.poll(() => top("Reply")).toBeLessThan(100)
  await page.viewport(390, 844)
  await page.getByText("Hello").last().click()
  expect(onPressMessage).toHaveBeenCalledOnce()
})
