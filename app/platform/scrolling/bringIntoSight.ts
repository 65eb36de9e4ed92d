/** Scrolls a horizontal list just enough to show the whole item. */
export const bringIntoSight = (list: unknown, item: unknown): void => {
  const frame = (list as HTMLElement).getBoundingClientRect()
  const { left, right } = (item as HTMLElement).getBoundingClientRect()
  const by = Math.min(left - frame.left, Math.max(0, right - frame.right))
  if (by) (list as HTMLElement).scrollBy({ left: by, behavior: "smooth" })
}
