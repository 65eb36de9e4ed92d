/*
 * Tests toggling a whole group of categories, using the real list of categories.
 */
import { expect, test } from "vitest"
import { ALL_CATEGORIES, groupCategories } from "@/foundation"
import { entryOf, toggleParent } from "./selection"

const { categories, categoriesByParentId } = groupCategories()
const find = (wanted: string) => categories.find(({ id }) => id === wanted)!
const [brand, sport] = [find("6000"), find("10000")]

test("a top-level category is selected and removed with its subcategories", () => {
  const subcategories = categoriesByParentId[brand.id]!
  // Covers three cases: "All categories" must go, a subcategory that is already selected must not
  // appear twice, and another group must remain.
  const before = [
    { id: ALL_CATEGORIES, name: "All" },
    entryOf(subcategories[1]!, brand),
    entryOf({ id: "10000", name: "ALL" }, sport),
  ]
  const selected = toggleParent(before, brand, subcategories)
  // Kept entries come first, then the subcategories in their own order, then the group itself.
  const ids = [sport, ...subcategories, brand].map(({ id }) => id)
  expect(selected.map(({ id }) => id)).toEqual(ids)
  expect(selected.at(-1)).toEqual({
    id: "6000",
    name: "ALL",
    parentName: "Brand",
    parentId: "6000",
  })
  expect(toggleParent(selected, brand, subcategories)).toEqual([before[2]])
})
