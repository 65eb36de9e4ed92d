import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from "react"
import type { TextInput, TextInputSelectionChangeEvent } from "react-native"
import { useApi } from "@/data/hooks"
import { getCaret, setCaret } from "@/platform/inputs"
import { followTyping, renameMentions, replacePart, showStored } from "./shownText"
import { wordAt } from "./suggestions"

/** What is written in the field, as it is stored, and the ways to change it. */
export const useFieldText = (input: RefObject<TextInput | null>, firstValue: string) => {
  const [field, setField] = useState<Field>({ value: firstValue })
  /** Ahead of the drawing, for events that come before it. */
  const latest = useRef(field)
  const getUser = useApi("getUser")
  /** Where the caret belongs once the text is drawn: browsers send it to the end. */
  const wantedCaret = useRef<number>(undefined)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new text moves the caret
  useLayoutEffect(() => {
    if (wantedCaret.current === undefined || !input.current) return
    setCaret(input.current, wantedCaret.current)
    wantedCaret.current = undefined
  }, [field, input])

  const actions = useMemo(() => {
    const change = (next: Field) => {
      latest.current = next
      setField(next)
    }
    const showLatest = () => showStored(latest.current.value)
    const caretNow = () => (input.current ? getCaret(input.current) : showLatest().text.length)
    /** Puts something in the place of a part of the shown text, and the caret behind it. */
    const write = (start: number, end: number, written: string) => {
      const caret = start + showStored(written).text.length
      wantedCaret.current = caret
      change({ value: replacePart(showLatest(), { start, end }, written), caret })
    }
    return {
      getValue: () => latest.current.value,
      /** Takes a stored text. People may have other names by now. */
      setValue: (stored: string) =>
        change({ value: renameMentions(stored, (id) => getUser({ id })[0]?.name) }),
      handleChangeText: (typed: string) => {
        const caret = caretNow()
        change({ value: followTyping(showLatest(), typed, caret), caret })
      },
      handleSelectionChange: ({ nativeEvent }: TextInputSelectionChangeEvent) => {
        const { end } = nativeEvent.selection
        if (end !== latest.current.caret) change({ ...latest.current, caret: end })
      },
      /** Begins a word with the sign at the caret. */
      writeSign: (sign: "#" | "@") => {
        const caret = caretNow()
        const isApart = caret === 0 || showLatest().text[caret - 1] === " "
        write(caret, caret, isApart ? sign : ` ${sign}`)
      },
      /** Puts a name, or a token, in the place of the word at the caret. */
      completeWord: (word: string) => {
        const caret = caretNow()
        write(caret - wordAt(showLatest(), caret).length, caret, `${word} `)
      },
    }
  }, [input, getUser])

  const shown = useMemo(() => showStored(field.value), [field.value])
  return { ...field, shown, ...actions }
}

type Field = {
  /** With tokens for the people whom it mentions. */
  value: string
  /** In the shown text. Absent until somebody has placed it. */
  caret?: number
}
