import { groupBy } from "../utilities/groupBy"
import { roomCategories } from "./roomCategories"

export type Category = {
  id: string
  name: string
  /** Empty for top-level categories. */
  parentId: string
}

export type GroupedCategories = {
  /** The top-level categories are under the empty string. */
  categoriesByParentId: Partial<Record<string, Category[]>>
  /** The top-level categories without `otherCategory`. */
  parents: Category[]
  otherCategory: Category
  categories: Category[]
}

/** An entry of a selection of categories. */
export type SelectedCategory = {
  id: string
  name: string
  parentName?: string
  parentId?: string
}

/** The id of the entry that stands for all categories. */
export const ALL_CATEGORIES = "-1"

/** The `parentName` of the category "Other". It isn't shown. */
export const NAMELESS_PARENT = "other"

const OTHER = "0"

/** The tree of room categories, in the language of the interface. */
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
