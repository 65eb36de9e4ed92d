import { ALL_CATEGORIES, type Category, type SelectedCategory } from "@/foundation"

export type Selection = readonly SelectedCategory[]

/** Adds the category, or removes it if it is selected. "All categories" replaces all others. */
export const toggleCategory = (selection: Selection, pressed: SelectedCategory): Selection => {
  if (pressed.id === ALL_CATEGORIES) return [pressed]
  if (has(selection, pressed.id)) return selection.filter(({ id }) => id !== pressed.id)
  return [...selection.filter(({ id }) => id !== ALL_CATEGORIES), pressed]
}

/** Adds a top-level category together with all of its subcategories, or removes all of them. */
export const toggleParent = (
  selection: Selection,
  parent: Category,
  subcategories: readonly Category[],
): Selection => {
  const others = selection.filter(
    ({ id, parentId }) => id !== ALL_CATEGORIES && id !== parent.id && parentId !== parent.id,
  )
  if (has(selection, parent.id)) return others
  const whole = { id: parent.id, name: "ALL" }
  return [...others, ...[...subcategories, whole].map((category) => entryOf(category, parent))]
}

export const entryOf = (
  { id, name }: Pick<Category, "id" | "name">,
  parent: Category,
): SelectedCategory => ({ id, name, parentName: parent.name, parentId: parent.id })

const has = (selection: Selection, wanted: string) => selection.some(({ id }) => id === wanted)
