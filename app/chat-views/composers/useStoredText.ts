import { useLayoutEffect, useMemo, useRef, useState } from "react"
import type { TextInput } from "react-native"
import { useLatest } from "@/data/hooks"
import { getCaret, setCaret } from "@/platform/inputs"
import { UtilityTextParser } from "@/ui"
import { storedLengthBefore, wordBefore } from "./textTokens"

/** What is written in a composer, as it is stored; its field shows names in place of the tokens. */
export const useStoredText = ({ firstValue = "", users, onChange }: StoredTextOptions = {}) => {
  const input = useRef<TextInput>(null)
  const [value, setValue] = useState(firstValue)
  /** Ahead of the drawing, for events that come before it. */
  const written = useRef(value)
  /** Where the caret belongs once the text is drawn: browsers send it to the end. */
  const wantedCaret = useRef<number>(undefined)
  const latest = useLatest({ users, onChange })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new text moves the caret
  useLayoutEffect(() => {
    if (wantedCaret.current === undefined || !input.current) return
    setCaret(input.current, wantedCaret.current)
    wantedCaret.current = undefined
  }, [value])

  const actions = useMemo(() => {
    const show = (stored: string) =>
      UtilityTextParser.decode(latest.current.users, undefined, stored)
    const caretNow = () => (input.current ? getCaret(input.current) : show(written.current).length)

    /** Takes a shown text, or a stored one, whose tokens stay as they are. */
    const change = (text: string, caret?: number) => {
      const before = written.current
      wantedCaret.current = undefined
      const stored = UtilityTextParser.encode(latest.current.users, undefined, before, text)
      written.current = stored
      setValue(stored)
      const place = caret ?? (stored === before ? caretNow() : show(stored).length)
      const cursorPosition = storedLengthBefore(stored, place, show)
      const lastWord = wordBefore(stored, cursorPosition)
      latest.current.onChange?.({ value: stored, lastWord, cursorPosition })
    }
    return {
      show,
      change,
      getValue: () => written.current,
      handleChangeText: (typed: string) => change(typed, caretNow()),
      /** The word that the caret stands behind. */
      getWord: () =>
        wordBefore(written.current, storedLengthBefore(written.current, caretNow(), show)),
      /** Begins a word with the sign at the caret. */
      insertMarker: (marker: "#" | "@") => {
        const stored = written.current
        const place = storedLengthBefore(stored, caretNow(), show)
        const before = stored.slice(0, place) + (place > 0 ? " " : "") + marker
        const caret = show(before).length
        change(before + stored.slice(place), caret)
        wantedCaret.current = caret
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
  /** Whom the text may mention, with their present names. */
  users?: readonly { id: string; name?: string | null }[]
  onChange?: (event: StoredTextEvent) => void
}

export type StoredTextEvent = {
  /** The stored text. */
  value: string
  /** The one that the caret stands behind. */
  lastWord: string
  /** In the stored text. */
  cursorPosition: number
}
