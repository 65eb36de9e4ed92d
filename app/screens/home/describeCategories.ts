import { ALL_CATEGORIES, NAMELESS_PARENT, type SelectedCategory } from "@/foundation"

/**
 * Returns a text such as "Sport: Yoga; Chess; Cinema". Undefined if no category or all are
 * selected.
 */
export const describeCategories = (
  chosen: readonly SelectedCategory[] = [],
): string | undefined => {
  if (!chosen[0] || chosen[0].id === ALL_CATEGORIES) return undefined
  const groups = new Map<string | undefined, string[]>()
  for (const { name, parentName } of chosen) {
    const names = groups.get(parentName)
    if (names) names.push(name)
    else groups.set(parentName, [name])
  }
  return [...groups]
    .map(([parent, names]) => {
      const text = names.join("; ")
      return parent && parent !== NAMELESS_PARENT ? `${parent}: ${text}` : text
    })
    .join("; ")
}
