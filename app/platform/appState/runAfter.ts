/**
 * A timer that keeps to the clock. Browsers slow the timers of a hidden page and stop those of a
 * sleeping one: what fell due meanwhile runs as soon as the page wakes.
 */
export const runAfter = (milliseconds: number, action: () => void): { cancel: () => void } => {
  const due = Date.now() + milliseconds
  const cancel = () => {
    clearTimeout(timer)
    waiting.delete(runIfDue)
  }
  const run = () => {
    cancel()
    action()
  }
  const runIfDue = () => {
    if (Date.now() >= due) run()
  }
  const timer = setTimeout(run, milliseconds)
  waiting.add(runIfDue)
  return { cancel }
}

export const runOverdue = (): void => {
  for (const runIfDue of [...waiting]) runIfDue()
}

const waiting = new Set<() => void>()
