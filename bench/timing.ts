export const timeOf = (action: () => void): number => {
  const start = performance.now()
  action()
  return performance.now() - start
}

export const median = (numbers: number[]): number =>
  numbers.toSorted((a, b) => a - b)[numbers.length >> 1]!

/** Uses a result, because the JavaScript engine skips work whose result is never used. */
export const use = (result: number): void => {
  used += result
}
export let used = 0

export const NEWEST = 50
export const SAVES = 100
export const SEARCHED = ["weather", "coffee", "tomorrow", "planet", "zebra"]
