import type { TextInput } from "react-native"
import { isIOS } from "@/platform/device"

type Field = HTMLInputElement | HTMLTextAreaElement
const elementOf = (field: TextInput) => field as unknown as Field

/** The caret's position. Browsers don't reveal it for e-mail fields: there, the end is assumed. */
export const getCaret = (field: TextInput): number => {
  const { selectionEnd, value } = elementOf(field)
  return selectionEnd ?? value.length
}

export const setCaret = (field: TextInput, position: number): void => {
  const element = elementOf(field)
  if (element.selectionEnd !== null) element.setSelectionRange(position, position)
}

/** Selects the whole text, so that typing replaces it. */
export const selectText = (field: TextInput): void => elementOf(field).select()

export const setText = (field: TextInput, text: string): void => {
  elementOf(field).value = text
}

/**
 * The caret's position after a typed text was reformatted, such as a card number in groups. The
 * number of characters after the caret stays the same, not counting blanks.
 */
export const placeCaret = (typed: string, caret: number, shown: string): number => {
  let behind = typed.slice(caret).replace(/\s/g, "").length
  let position = shown.length
  while (behind > 0 && position > 0) {
    position--
    if (/\S/.test(shown[position]!)) behind--
  }
  return position
}

/**
 * For buttons next to a text field: pressing them leaves the focus in the field and the keyboard
 * open.
 */
export const keepingFocus = {
  onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault(),
}

// iOS zooms into a text field with a small font when it gets the focus. `maximum-scale` prevents
// this, and users can still zoom by hand.
if (isIOS) {
  const viewport = globalThis.document?.querySelector<HTMLMetaElement>("meta[name=viewport]")
  if (viewport) viewport.content += ", maximum-scale=1"
}
