/*
 * Checks in a real browser which row is first in sight after the rows of a list change. Each case
 * draws 40 rows, sets the scroll position, draws the changed rows into the same list and looks up
 * the element just inside its top left corner.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { SteadyList } from "."

const ROWS = Array.from({ length: 40 }, (_, at) => `Row ${at}`)
const HEIGHT = 50

const draw = (rows: readonly string[]) =>
  render(
    <SteadyList
      data-testid="list"
      data={rows}
      keyExtractor={(row) => row}
      renderItem={({ item }) => <div style={{ height: HEIGHT }}>{item}</div>}
      estimatedItemSize={HEIGHT}
      style={{ height: 400, width: 300 }}
    />,
  )

const without = (row: string) => ROWS.filter((one) => one !== row)

// At 500 pixels, ten rows of 50 are hidden. If the position weren't corrected, the insertion would
// show "Row 9" and the removal "Row 11".
test.each([
  ["a row inserted above doesn't move the others", 500, ["New", ...ROWS], "Row 10"],
  ["a row removed above doesn't move the others", 500, without("Row 3"), "Row 10"],
  // The row above takes its place, so that the rows below stay where they are.
  ["doesn't follow a row to the top", 500, ["Row 10", ...without("Row 10")], "Row 9"],
  ["a user at the top sees a new row", 0, ["New", ...ROWS], "New"],
])("%s", async (_name, scrollTop, rows, first) => {
  draw(ROWS)
  const list = page.getByTestId("list").element()
  const findFirst = () => {
    const { left, top } = list.getBoundingClientRect()
    return document.elementFromPoint(left + 5, top + 5)?.textContent
  }
  await expect.poll(findFirst).toBe("Row 0")
  list.scrollTop = scrollTop
  await expect.poll(findFirst).toBe(`Row ${scrollTop / HEIGHT}`)
  await new Promise((resolve) => setTimeout(resolve, 200))
  draw(rows)
  // In the first two cases "Row 10" is on top before the change too, so an immediate poll could
  // pass before the list has reacted.
  await new Promise((resolve) => setTimeout(resolve, 200))
  await expect.poll(findFirst).toBe(first)
})
