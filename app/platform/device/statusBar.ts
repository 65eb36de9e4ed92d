/** The requested colours of the status bar. The last one is shown. */
const entries: { color: string }[] = []

/**
 * Colours the status bar until the returned function is called. The browser itself chooses light or
 * dark text to go with it.
 */
export const pushStatusBarColor = (color: string): (() => void) => {
  const entry = { color }
  entries.push(entry)
  show()
  return () => {
    const index = entries.indexOf(entry)
    if (index >= 0) entries.splice(index, 1)
    show()
  }
}

let original: string | undefined

const show = () => {
  let meta = document.querySelector<HTMLMetaElement>("meta[name=theme-color]")
  if (!meta) {
    meta = document.createElement("meta")
    meta.name = "theme-color"
    document.head.append(meta)
  }
  original ??= meta.content
  meta.content = entries.at(-1)?.color ?? original
}
