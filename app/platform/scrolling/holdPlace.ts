/**
 * Keeps the visible items of a horizontal list in place when their order changes. Call it before
 * the change, and the returned function after it. A list at its start stays there and shows the new
 * first items.
 */
export const holdPlace = (list: unknown, items: readonly unknown[]): (() => void) => {
  const element = list as HTMLElement
  if (element.scrollLeft <= 0) return () => {}
  const frame = element.getBoundingClientRect()
  const inSight = (items as readonly HTMLElement[])
    .map((item) => ({ item, ...readSides(item) }))
    .filter(({ left, right }) => right > frame.left && left < frame.right)
  return () => {
    const shifts = inSight
      .filter(({ item }) => item.isConnected)
      .map(({ item, left }) => readSides(item).left - left)
    // Use the smallest shift: the list must not follow an item that has moved far away.
    const least = shifts.sort((one, other) => Math.abs(one) - Math.abs(other))[0]
    if (least) element.scrollLeft += least
  }
}

const readSides = (item: HTMLElement) => {
  const { left, right } = item.getBoundingClientRect()
  return { left, right }
}
