/**
 * How long `work` keeps the page from answering at worst, in milliseconds. Other work on the machine
 * can only add to it, so the best of several runs counts.
 */
export const measureHold = async (work: () => Promise<unknown>, runs = 5): Promise<number> => {
  const holds: number[] = []
  for (let run = 0; run < runs; run++) holds.push(await measureOnce(work))
  return Math.min(...holds)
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
