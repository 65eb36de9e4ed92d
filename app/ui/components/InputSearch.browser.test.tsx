/*
 * Checks how the search bar reports, clears and resets its text, and whether the field keeps the
 * focus afterwards.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { InputSearch } from "./InputSearch"

const field = () => page.getByRole("searchbox")

test("reports its text, and one press clears it and closes the keyboard", async () => {
  const onChangeText = vi.fn()
  render(<InputSearch onChangeText={onChangeText} />)
  expect(page.getByRole("button").query()).toBeNull()
  await field().click()
  await userEvent.keyboard("a  b")
  // The first entry comes from mounting. The second space turns "a " back into "a", so "b" then
  // gives "ab".
  expect(onChangeText.mock.calls.flat()).toEqual(["", "a", "a ", "a", "ab"])
  await page.getByRole("button").click()
  expect(onChangeText).toHaveBeenLastCalledWith("")
  await expect.element(field()).toHaveValue("")
  await expect.element(field()).not.toHaveFocus()
})

test("resets its text when `isSearching` changes, and `clear` replaces the default action", async () => {
  const draw = (isSearching: boolean) =>
    render(
      <InputSearch value="Ann" isSearching={isSearching} clear={(setText) => setText("all")} />,
    )
  draw(true)
  await userEvent.fill(field(), "Bob")
  // Rendering again with equal props must not discard what the user typed.
  draw(true)
  await expect.element(field()).toHaveValue("Bob")
  // `value` is still "Ann", so only the changed `isSearching` brings it back.
  draw(false)
  await expect.element(field()).toHaveValue("Ann")
  await field().click()
  await page.getByRole("button").click()
  await expect.element(field()).toHaveValue("all")
  // `clear` only sets a text here, so nothing closes the keyboard.
  await expect.element(field()).toHaveFocus()
})
