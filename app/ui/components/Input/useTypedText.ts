import { type RefObject, useCallback, useLayoutEffect, useState } from "react"
import type { TextInput, TextInputProps } from "react-native"
import { getCaret, placeCaret, setCaret } from "@/platform/inputs"

/**
 * The text that a field shows, and a function that takes each typed one. Where the owner answers
 * with another text, the caret stays at the letter where it was, not at the end.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: only what answers the typing
  useLayoutEffect(() => {
    if (!typed || !field.current || selection || value === undefined || value === typed.text) return
    setCaret(field.current, placeCaret(typed.text, typed.caret, value))
  }, [typed])
  return [value ?? typed?.text ?? defaultValue, follow]
}
