/*
 * Runs the picker in a browser together with `useSelection`, as a calling screen would. Typed text
 * goes through `onSearch` into the state of `FruitPicker`, which filters the fruits and passes
 * them back as sections. Searches arrive only after a delay, so the tests rely on
 * `expect.element`, which retries until the page matches.
 */
import { useState } from "react"
import { expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { PickerScreen, type PickerScreenProps, useSelection } from "."

type Fruit = { id: string; visibleAs: string }
const fruits = ["Apple", "Banana", "Cherry"].map((name) => ({ id: name, visibleAs: name }))

const FruitPicker = ({
  isMultiple,
  ...rest
}: Partial<PickerScreenProps<Fruit, Fruit>> & { isMultiple?: boolean }) => {
  // Left undefined, `isMultiple` falls back to the hook's default, true.
  const [selected, toggle] = useSelection<Fruit>({ isMultiple })
  const [searchText, setSearchText] = useState("")
  const items = fruits.filter(({ id }) => id.includes(searchText))
  return (
    <PickerScreen
      title="Fruits"
      sections={[{ title: "Fresh", items }]}
      renderItem={(item, isSelected) => (
        <button type="button" role="option" aria-selected={isSelected} onClick={() => toggle(item)}>
          {item.id}
        </button>
      )}
      selected={selected}
      onDeselect={toggle}
      onSearch={setSearchText}
      {...rest}
    />
  )
}
const option = (name: string) => page.getByRole("option", { name })
/**
 * Doesn't match the rows: they are button elements too, but their explicit role is `option`.
 */
const chip = (name: string) => page.getByRole("button", { name })

test("a search narrows the list, until something is chosen", async () => {
  render(<FruitPicker />)
  await userEvent.fill(page.getByRole("searchbox"), "an")
  await expect.element(option("Apple")).not.toBeInTheDocument()
  await option("Banana").click()
  // Choosing Banana has cleared the search, so Apple is listed again.
  await expect.element(option("Apple")).toHaveAttribute("aria-selected", "false")
  await option("Apple").click()
  await chip("Banana").click()
  await expect.element(chip("Banana")).not.toBeInTheDocument()
  await expect.element(option("Apple")).toHaveAttribute("aria-selected", "true")
  // No fruit matches, so the section is empty and its title has to vanish with its items.
  await userEvent.fill(page.getByRole("searchbox"), "Kiwi")
  await expect.element(page.getByText("No results")).toBeVisible()
  await expect.element(page.getByText("Fresh")).not.toBeInTheDocument()
})

test("a single choice replaces the previous one", async () => {
  render(<FruitPicker isMultiple={false} />)
  await option("Apple").click()
  await option("Banana").click()
  await expect.element(chip("Banana")).toBeVisible()
  await expect.element(chip("Apple")).not.toBeInTheDocument()
})

test("the results of a search start at the top of the list", async () => {
  const others = Array.from({ length: 200 }, (_, at) => ({ id: `${at}`, visibleAs: `${at}` }))
  const items = [...fruits, ...others]
  // These sections replace the filtered ones, because `rest` is spread last. The search below
  // therefore leaves the rows unchanged, and only the new search text can bring the list back to
  // the top.
  render(<FruitPicker sections={[{ items }]} testIDs={{ list: "list" }} />)
  await expect.element(option("Apple")).toBeVisible()
  page.getByTestId("list").element().scrollTop = 3000
  await expect.element(option("Apple")).not.toBeInTheDocument()
  await userEvent.fill(page.getByRole("searchbox"), "e")
  await expect.element(option("Apple")).toBeInViewport()

  // Choosing one clears the search, but keeps the focus.
  const apple = option("Apple").element() as HTMLElement
  apple.focus()
  await userEvent.keyboard("{Enter}")
  await expect.element(page.getByRole("searchbox")).toHaveValue("")
  // The same element must still have the focus, so the row may not be remounted when the search is
  // cleared.
  expect(document.activeElement).toBe(apple)
})
