import { type RefObject, useCallback, useLayoutEffect, useState } from "react"
import type { TextInput, TextInputProps } from "react-native"
import { getCaret, placeCaret, setCaret } from "@/platform/inputs"

/**
 * Returns the text that the field shows, and a function to call with each typed text. If the parent
 * changes the typed text, the caret keeps its position instead of jumping to the end.
 */
export const useTypedText = (
  field: RefObject<TextInput | null>,
  { value, defaultValue = "", selection }: TextInputProps,
): [string, (text: string) => void] => {
  const [typed, setTyped] = useState<{ text: string; caret: number }>()
  const follow = useCallback(
    (text: string) => setTyped({ text, caret: field.current ? getCaret(field.current) : 0 }),
    [field],
  )
  // biome-ignore lint/correctness/useExhaustiveDependencies: correct the caret only after typing
  useLayoutEffect(() => {
    if (!typed || !field.current || selection || value === undefined || value === typed.text) return
    setCaret(field.current, placeCaret(typed.text, typed.caret, value))
  }, [typed])
  return [value ?? typed?.text ?? defaultValue, follow]
}
