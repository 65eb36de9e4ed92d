/*
 * Renders the field with its chips in a browser and checks when the search text is emptied and
 * reported, and that the row's height doesn't depend on the number of chips. Both tests call
 * `draw` repeatedly with other data, and text typed before one call has to survive the next.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { InputMultiSearch } from "."

test("a selected item clears the search text, and pressing its chip calls `onItemPress`", async () => {
  const [onChange, onItemPress] = [vi.fn(), vi.fn()]
  const draw = (...names: string[]) =>
    render(
      <InputMultiSearch
        data={names.map((name) => ({ id: name.slice(0, 3), visibleAs: name }))}
        onChange={onChange}
        onItemPress={onItemPress}
      />,
    )
  const field = page.getByRole("searchbox")
  draw("Ann")
  await userEvent.fill(field, "Bo")
  // The id is the first three letters, so "Ann" and "Anna" are the same item under a new name, and
  // the text stays.
  draw("Anna")
  await expect.element(page.getByText("Anna")).toBeVisible()
  await expect.element(field).toHaveValue("Bo")
  // The joined ids change from "Ann" to "Ann,Bob", which empties the text.
  draw("Ann", "Bob")
  await expect.element(field).toHaveValue("")
  expect(onChange.mock.calls.flat()).toEqual(["", "Bo", ""])

  await page.getByRole("button", { name: "Bob" }).click()
  expect(onItemPress).toHaveBeenCalledExactlyOnceWith({ id: "Bob" })
  await expect.element(field).toHaveFocus()
})

test("keeps its height, and shows the newest item and the field", async () => {
  const names = ["Ann", "Ben", "Cat", "Dan", "Eve", "Fay", "Gus", "Hal"]
  const draw = (count: number) =>
    render(
      <div data-testid="box" style={{ width: 300 }}>
        <InputMultiSearch data={names.slice(0, count).map((id) => ({ id, visibleAs: id }))} />
      </div>,
    )
  const getHeight = () => page.getByTestId("box").element().getBoundingClientRect().height
  // The field alone sets the height that eight chips must not change.
  draw(0)
  const height = getHeight()
  draw(names.length)
  await expect.element(page.getByRole("button", { name: "Hal" })).toBeInViewport({ ratio: 0.9 })
  await expect.element(page.getByRole("searchbox")).toBeInViewport({ ratio: 0.9 })
  expect(getHeight()).toBe(height)
})
