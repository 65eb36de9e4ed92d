import { useLayoutEffect, useMemo, useRef, useState } from "react"
import type { TextInput } from "react-native"
import { getCaret, setCaret } from "@/platform/inputs"
import { UtilityTextParser } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { storedLengthBefore, wordBefore } from "./textTokens"

/** The text of a composer in its stored form. The field shows names instead of the tokens. */
export const useStoredText = ({ firstValue = "", users, onChange }: StoredTextOptions = {}) => {
  const input = useRef<TextInput>(null)
  const [value, setValue] = useState(firstValue)
  /** The current text, for events that arrive before the next render. */
  const currentText = useRef(value)
  /** The caret position after the next render. Browsers would move the caret to the end. */
  const nextCaret = useRef<number>(undefined)
  const latest = useLatest({ users, onChange })

  // biome-ignore lint/correctness/useExhaustiveDependencies: move the caret after each change
  useLayoutEffect(() => {
    if (nextCaret.current === undefined || !input.current) return
    setCaret(input.current, nextCaret.current)
    nextCaret.current = undefined
  }, [value])

  const actions = useMemo(() => {
    const show = (stored: string) =>
      UtilityTextParser.decode(latest.current.users, undefined, stored)
    const caretNow = () =>
      input.current ? getCaret(input.current) : show(currentText.current).length

    /** Accepts displayed text and stored text. Tokens in the text are kept. */
    const change = (text: string, caret?: number) => {
      const before = currentText.current
      nextCaret.current = undefined
      const stored = UtilityTextParser.encode(latest.current.users, undefined, before, text)
      currentText.current = stored
      setValue(stored)
      const place = caret ?? (stored === before ? caretNow() : show(stored).length)
      const cursorPosition = storedLengthBefore(stored, place, show)
      const lastWord = wordBefore(stored, cursorPosition)
      latest.current.onChange?.({ value: stored, lastWord, cursorPosition })
    }
    return {
      show,
      change,
      getValue: () => currentText.current,
      handleChangeText: (typed: string) => change(typed, caretNow()),
      /** Returns the word before the caret. */
      getWord: () =>
        wordBefore(currentText.current, storedLengthBefore(currentText.current, caretNow(), show)),
      /** Starts a new word with the marker at the caret. */
      insertMarker: (marker: "#" | "@") => {
        const stored = currentText.current
        const place = storedLengthBefore(stored, caretNow(), show)
        const before = stored.slice(0, place) + (place > 0 ? " " : "") + marker
        const caret = show(before).length
        change(before + stored.slice(place), caret)
        nextCaret.current = caret
      },
      focus: () => input.current?.focus(),
      blur: () => input.current?.blur(),
    }
  }, [latest])

  const { show, handleChangeText } = actions
  const field = {
    ref: input,
    multiline: true,
    value: show(value),
    onChangeText: handleChangeText,
  }
  return { value, field, ...actions }
}

type StoredTextOptions = {
  firstValue?: string
  /** The users who can be mentioned, with their current names. */
  users?: readonly { id: string; name?: string | null }[]
  onChange?: (event: StoredTextEvent) => void
}

export type StoredTextEvent = {
  /** The stored text. */
  value: string
  /** The word before the caret. */
  lastWord: string
  /** The position in the stored text. */
  cursorPosition: number
}
