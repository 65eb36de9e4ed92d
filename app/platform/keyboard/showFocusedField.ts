/** Scrolls to the field that the user types in, if the keyboard has just covered it. */
export const showFocusedField = (): void =>
  document.activeElement?.scrollIntoView({ block: "nearest" })
