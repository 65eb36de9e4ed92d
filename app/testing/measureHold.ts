/**
 * Measures the longest time in milliseconds for which `work` blocks the page. Other processes can
 * only add to it, so the best of several runs counts. Stops as soon as a run is below the limit.
 */
export const measureHold = async (work: () => Promise<unknown>, limit: number): Promise<number> => {
  let best = Number.POSITIVE_INFINITY
  for (let run = 0; run < 30 && best >= limit; run++) best = Math.min(best, await measureOnce(work))
  return best
}

const measureOnce = async (work: () => Promise<unknown>) => {
  let longest = 0
  let last = performance.now()
  const watch = () => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
  }
  const timer = setInterval(watch)
  await work()
  watch()
  clearInterval(timer)
  return longest
}
