/*
 * Renders one `ReusedRow` with changing keys and watches whether its input survives.
 */
import { expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { ReusedRow } from "."

test("a row reuses the elements of another one, unless the user has touched them", async () => {
  const show = (rowKey: string) =>
    render(
      <ReusedRow rowKey={rowKey}>
        <input />
      </ReusedRow>,
    )
  show("first")
  const field = page.getByRole("textbox")
  const element = field.element()
  show("second")
  expect(field.element()).toBe(element)

  // Filling focuses the field, which marks the row as touched. The same key keeps the text, and
  // the next different key starts a new input.
  await userEvent.fill(field, "typed")
  show("second")
  await expect.element(field).toHaveValue("typed")
  show("first")
  await expect.element(field).toHaveValue("")
})
