/*
 * Tests `markKeyboardUse` together with `page.css`, which draws the frame in the row's `::after`.
 */
import { expect, test } from "vitest"
import { userEvent } from "vitest/browser"
import { markKeyboardUse } from "."
import "@/ui/theme/page.css"

test("the focus is only visible if the user has moved with the keyboard", async () => {
  markKeyboardUse()
  document.body.innerHTML = `<input id="field"><div role="button" tabindex="0" id="row">Weekend</div>`
  const [field, row] = ["field", "row"].map((id) => document.getElementById(id)!)
  const hasFrame = () => getComputedStyle(row!, "::after").content !== "none"

  // Letters typed into a field don't count as moving, so the focus set next by script stays
  // without a frame.
  await userEvent.type(field!, "Hello")
  row!.focus()
  expect(hasFrame()).toBe(false)
  await userEvent.tab({ shift: true })
  await userEvent.tab()
  expect(document.activeElement).toBe(row)
  expect(hasFrame()).toBe(true)
})
