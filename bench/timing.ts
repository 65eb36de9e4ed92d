export const timeOf = (action: () => void): number => {
  const start = performance.now()
  action()
  return performance.now() - start
}

export const median = (numbers: number[]): number =>
  numbers.toSorted((a, b) => a - b)[numbers.length >> 1]!

/** The engine would leave out work whose result nobody takes. */
export const use = (result: number): void => {
  used += result
}
export let used = 0

export const NEWEST = 50
export const SAVES = 100
export const SEARCHED = ["weather", "coffee", "tomorrow", "planet", "zebra"]
