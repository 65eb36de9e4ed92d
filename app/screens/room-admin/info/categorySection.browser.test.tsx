/*
 * Renders the category section in a real browser, first for a reader and then for an editor, and
 * checks the chip titles and what the button passes to navigation.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { CategorySection, findCategories } from "./CategorySection"

// The queries below use English names such as "Edit".
beforeAll(() => Localization.setLocale("en"))

const section = page.getByRole("group", { name: "Category" })

test("categories are shown with their parents, and only editors can choose others", async () => {
  // Its parent is itself, so the title repeats the lookup for id 6000 and becomes "Brand: ALL".
  const whole = { id: "6000", name: "ALL", parentName: "Brand", parentId: "6000" }
  // The id "1" belongs to no category and is dropped, which leaves two. The first has no parent
  // and shows its bare name.
  const known = findCategories(["3000", "3005", "1"])
  render(<CategorySection chosen={[...known, whole]} isEditable={false} />)
  await expect
    .element(section)
    .toHaveTextContent(/^CategoryEntertainmentEntertainment: BooksBrand: ALL$/)

  // The replaced `push` records its parameters without opening a screen.
  const push = vi.spyOn(Navigation, "push").mockResolvedValue(undefined)
  render(<CategorySection chosen={known} isEditable />)
  await section.getByRole("button", { name: "Edit" }).click()
  expect(push.mock.lastCall?.[1]).toMatchObject({ isRoomCreation: true, selectedCategories: known })
})
