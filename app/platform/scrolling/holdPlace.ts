/**
 * Call it before the items of a list that scrolls sideways change their order, and the returned
 * function after: what was in sight stays where it was. At its start the list shows what comes there.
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
    // What has jumped to another end is not to be followed there.
    const least = shifts.sort((one, other) => Math.abs(one) - Math.abs(other))[0]
    if (least) element.scrollLeft += least
  }
}

const readSides = (item: HTMLElement) => {
  const { left, right } = item.getBoundingClientRect()
  return { left, right }
}
