import type { KeyboardEvent } from "react"

/** Lets the arrow keys move the focus between the buttons in a view. Each line has `columns`. */
export const movingFocus = (columns: number) => ({
  onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
    const step = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns }[event.key]
    if (!step) return
    const buttons = [...event.currentTarget.querySelectorAll<HTMLElement>("[role=button]")]
    buttons[buttons.indexOf(event.target as HTMLElement) + step]?.focus()
    // Otherwise, the list would scroll as well.
    event.preventDefault()
  },
})
