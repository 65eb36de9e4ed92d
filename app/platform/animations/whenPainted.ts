/**
 * Calls the function once the browser has painted what the page shows now. The returned function
 * cancels that.
 */
export const whenPainted = (run: () => void): (() => void) => {
  let timer: ReturnType<typeof setTimeout>
  const finish = () => {
    timer = setTimeout(run)
  }
  let frame = 0
  // Browsers don't paint hidden pages.
  if (document.hidden) finish()
  else frame = requestAnimationFrame(finish)
  return () => {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }
}
