type Category = { id: string; name: string; parentName?: string }

/** The id that stands for all categories. */
const ALL_CATEGORIES = "-1"
/** Its categories speak for themselves. */
const NAMELESS_PARENT = "other"

/** "Sport: Yoga; Chess; Cinema", or nothing where no category is chosen or all are. */
export const describeCategories = (chosen: readonly Category[] = []): string | undefined => {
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
