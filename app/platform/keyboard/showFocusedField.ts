/** Scrolls to the field that has the focus, and to its error below. Something may have covered them. */
export const showFocusedField = (): void => {
  const field = document.activeElement
  const error = document.getElementById(field?.getAttribute("aria-describedby") ?? "")
  for (const part of [field, error]) part?.scrollIntoView({ block: "nearest" })
}
