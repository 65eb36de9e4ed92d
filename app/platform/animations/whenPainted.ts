/**
 * Calls the function once the browser has painted what the page shows now. The returned function
 * cancels that.
 */
export const whenPainted = (run: () => void): (() => void) => {
  const cancel = () => {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }
  const finish = () => {
    cancel()
    run()
  }
  // Browsers don't paint hidden pages, and the user can leave the page before the next paint.
  let timer = setTimeout(finish, document.hidden ? 0 : LONGEST_WAIT)
  const frame = requestAnimationFrame(() => {
    clearTimeout(timer)
    timer = setTimeout(finish)
  })
  return cancel
}

/** In ms. */
const LONGEST_WAIT = 1000
