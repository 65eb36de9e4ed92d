import { groupBy } from "../utilities/groupBy"
import { roomCategories } from "./roomCategories"

export type Category = {
  id: string
  name: string
  /** Empty for a category that stands at the top. */
  parentId: string
}

export type GroupedCategories = {
  /** Those at the top are under the empty text. */
  categoriesByParentId: Partial<Record<string, Category[]>>
  /** Those at the top, without `otherCategory`. */
  parents: Category[]
  otherCategory: Category
  categories: Category[]
}

const OTHER = "0"

/** The tree of the categories that rooms are found by, in the interface's language. */
export const groupCategories = (): GroupedCategories => {
  const categories = Object.entries(roomCategories).map(([key, name]) => {
    const code = Number(key.slice("category".length))
    const parentId = code % 1000 ? String(code - (code % 1000)) : ""
    return { id: String(code), name: name(), parentId }
  })
  return {
    categoriesByParentId: Object.fromEntries(groupBy(categories, ({ parentId }) => parentId)),
    parents: categories.filter(({ id, parentId }) => !parentId && id !== OTHER),
    otherCategory: categories.find(({ id }) => id === OTHER)!,
    categories,
  }
}
