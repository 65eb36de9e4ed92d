import type { TextInput } from "react-native"
import { isIOS } from "@/platform/device"

type Field = HTMLInputElement | HTMLTextAreaElement
const elementOf = (field: TextInput) => field as unknown as Field

/** Where the next letter goes. Browsers don't tell it of fields for e-mail addresses. */
export const getCaret = (field: TextInput): number => {
  const { selectionEnd, value } = elementOf(field)
  return selectionEnd ?? value.length
}

export const setCaret = (field: TextInput, position: number): void => {
  const element = elementOf(field)
  if (element.selectionEnd !== null) element.setSelectionRange(position, position)
}

export const setText = (field: TextInput, text: string): void => {
  elementOf(field).value = text
}

/**
 * Where the caret belongs when a typed text is shown in another form, such as a card number in
 * groups: as many characters stay behind it as before, blanks aside.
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

/** For views beside a text field: a press on them leaves it its focus, and the keyboard open. */
export const keepingFocus = {
  onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault(),
}

// Apple's browsers zoom into a field with a small text when it gets the focus. They don't where the
// page sets a limit, and let people zoom by hand all the same.
if (isIOS) {
  const viewport = globalThis.document?.querySelector<HTMLMetaElement>("meta[name=viewport]")
  if (viewport) viewport.content += ", maximum-scale=1"
}
