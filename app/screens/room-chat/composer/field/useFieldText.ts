import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from "react"
import type { TextInput, TextInputSelectionChangeEvent } from "react-native"
import { type Operation, useApi } from "@/data/hooks"
import { getCaret, setCaret } from "@/platform/inputs"
import { followTyping, renameMentions, replacePart, showStored } from "./shownText"
import { wordAt } from "./suggestions"

/** The text of the field in its stored form, and the functions that change it. */
export const useFieldText = (input: RefObject<TextInput | null>, firstValue: string) => {
  const getUser = useApi("getUser")
  const [field, setField] = useState<Field>(() => ({ value: withNewNames(firstValue, getUser) }))
  /** The newest state. Several events can arrive before React renders again. */
  const latest = useRef(field)
  /** Where to put the caret after the next render. Browsers move it to the end of a new text. */
  const wantedCaret = useRef<number>(undefined)

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change of the text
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
    /** Replaces a part of the shown text, and puts the caret after the new part. */
    const write = (start: number, end: number, written: string) => {
      const caret = start + showStored(written).text.length
      wantedCaret.current = caret
      change({ value: replacePart(showLatest(), { start, end }, written), caret })
    }
    return {
      getValue: () => latest.current.value,
      /** Sets a stored text. Mentions get the current names of the people. */
      setValue: (stored: string) => change({ value: withNewNames(stored, getUser) }),
      handleChangeText: (typed: string) => {
        const caret = caretNow()
        change({ value: followTyping(showLatest(), typed, caret), caret })
      },
      handleSelectionChange: ({ nativeEvent }: TextInputSelectionChangeEvent) => {
        const { end } = nativeEvent.selection
        if (end !== latest.current.caret) change({ ...latest.current, caret: end })
      },
      /** Starts a new word with the sign at the caret. */
      writeSign: (sign: "#" | "@") => {
        const caret = caretNow()
        const isNewWord = /^$|\s$/.test(showLatest().text.slice(0, caret))
        write(caret, caret, isNewWord ? sign : ` ${sign}`)
      },
      /** Replaces the word at the caret by a hashtag or by the token of a mention. */
      completeWord: (word: string) => {
        const caret = caretNow()
        // A suggestion that was chosen with the keyboard had the focus, and disappears.
        input.current?.focus()
        write(caret - wordAt(showLatest(), caret).length, caret, `${word} `)
      },
    }
  }, [input, getUser])

  const shown = useMemo(() => showStored(field.value), [field.value])
  return { ...field, shown, ...actions }
}

const withNewNames = (stored: string, getUser: Operation<"getUser">) =>
  renameMentions(stored, (id) => getUser({ id })[0]?.name)

type Field = {
  /** The stored text, with mentions as tokens. */
  value: string
  /** The position in the shown text. Absent until the user has focused the field. */
  caret?: number
}
