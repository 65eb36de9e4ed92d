let shown: string | undefined

/** Shows the path in the browser's address bar until the next call. */
export const showAddress = (path: string): void => {
  if (shown === undefined) window.addEventListener("popstate", apply)
  shown = path
  apply()
}

/** Going back restores the old address of the history entry, so it must be replaced again. */
const apply = () => {
  if (location.pathname + location.search !== shown) history.replaceState(history.state, "", shown)
}
