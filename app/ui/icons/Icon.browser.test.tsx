/*
 * Checks the icon table and the icon component in a real browser, because the results depend on
 * layout and SVG geometry. The first test draws the whole table and measures each drawing, the
 * second covers unknown names and default sizes, and the third nests a pressable icon in a
 * pressable row to see which of the two reacts. Sizes are compared as exact pixels, so they hold
 * only while the text scale is 1 in the test environment.
 */
import { View } from "react-native"
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { pressLong } from "@/testing/fingers"
import { render } from "@/testing/render"
import { TouchableHighlight } from "../components"
import { Icon, type IconsNames, icons } from "."

// A drawing whose path data couldn't be extracted still renders without an error, as an element
// with nothing to see. Measuring the shapes is what finds it.
test("every name has a visible drawing", () => {
  // `Object.keys` returns plain strings, so the cast restores the union of names that the
  // component expects.
  const names = Object.keys(icons) as IconsNames[]
  // The exact count makes an accidentally removed or overwritten entry fail here. Adding or
  // removing an icon on purpose means changing this number too.
  expect(names).toHaveLength(194)
  render(names.map((name) => <Icon key={name} name={name} testID={name} />))
  // The box is measured in units of the 256 grid and not in pixels: an icon of 18 by 18 pixels
  // could never reach a sum of 64. Width and height are added, so a flat drawing such as a single
  // horizontal line passes by its width alone, while a path without data measures 0 + 0 and is
  // reported.
  const empty = names.filter((name) => {
    const drawing = page.getByTestId(name).element() as unknown as SVGSVGElement
    const { width, height } = drawing.getBBox()
    return width + height < 64
  })
  // Comparing the list with an empty one, and not just its length, puts the names of the failing
  // icons into the test's message.
  expect(empty).toEqual([])
})

// "constructor" is chosen because every object inherits a property of that name. The own-property
// check rejects it for `icons`, the lookup in `glyphs` then finds the inherited function, and only
// the check for a valid element turns that into nothing. A made-up word would not exercise this
// path.
test("an unknown name renders nothing, and size 0 means the default size", () => {
  render(
    <View>
      <Icon name={"constructor" as IconsNames} testID="unknown" />
      <Icon name="bell" size={0} testID="bell" />
      <Icon name="play-arrow" testID="glyph" />
    </View>,
  )
  expect(document.querySelector("[data-testid=unknown]")).toBeNull()
  const width = (testID: string) => page.getByTestId(testID).element().getBoundingClientRect().width
  // A size of 0 is falsy and falls back to 18 for an icon. The glyph has no size either, but its
  // default is 24.
  expect([width("bell"), width("glyph")]).toEqual([18, 24])
})

// The name "trash" also makes the button guarded, so the presses below have to work with that
// guard on.
test("a pressable icon in a row handles its own presses, and has a label", async () => {
  const [onRow, onIcon, onHold] = [vi.fn(), vi.fn(), vi.fn()]
  // Drawn twice with the same mocks, first enabled and then disabled, so that only `disabled`
  // differs between the two halves of the test.
  const draw = (disabled: boolean) =>
    render(
      <TouchableHighlight onPress={onRow} onLongPress={onHold} style={{ height: 80 }}>
        <Icon
          name="trash"
          size={12}
          disabled={disabled}
          onPress={onIcon}
          accessibilityLabel="Delete"
        />
      </TouchableHighlight>,
    )
  draw(false)
  // The row contains the label as well and could match by its content, so the last match is taken,
  // which is the inner button. The locator looks the element up again on each use and therefore
  // still works after the second draw.
  const icon = page.getByRole("button", { name: "Delete" }).last()
  const { width, height } = icon.element().getBoundingClientRect()
  // The picture is only 12 wide, but the button has a minimum of 40 in both directions. Its margin
  // is (12 - 40) / 2 = -14, limited to -9. This shifts the neighbours and doesn't shrink the
  // measured box.
  expect([width, height]).toEqual([40, 40])

  await icon.click()
  expect(onIcon).toHaveBeenCalledOnce()
  ;(icon.element() as HTMLElement).focus()
  // Key presses go to the focused element, hence the focus just before. The count goes from 1 to
  // 2, which shows that Enter triggers exactly one more press.
  await userEvent.keyboard("{Enter}")
  expect(onIcon).toHaveBeenCalledTimes(2)
  await pressLong(icon)
  // The icon has no handler for long presses, but the row has one. Holding the icon must still not
  // reach the row, and neither may the click or the key press before it.
  expect(onHold).not.toHaveBeenCalled()
  expect(onRow).not.toHaveBeenCalled()

  // The mock still holds the two earlier calls, which would make the last expectation fail.
  onIcon.mockClear()
  draw(true)
  // Without `force`, the click would wait for the button to become enabled and time out. Forcing
  // it sends the click to the disabled button.
  await icon.click({ force: true })
  expect(onIcon).not.toHaveBeenCalled()
})
