let shown: string | undefined

/** Shows the path in the browser's address bar, until the next one. */
export const showAddress = (path: string): void => {
  if (shown === undefined) window.addEventListener("popstate", apply)
  shown = path
  apply()
}

/** An entry of the history that is met again shows what it showed before. */
const apply = () => {
  if (location.pathname + location.search !== shown) history.replaceState(history.state, "", shown)
}
