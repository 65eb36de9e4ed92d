/**
 * A timer that follows the clock. Browsers delay the timers of hidden pages and suspend those of
 * sleeping ones; overdue actions run as soon as the page wakes.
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
