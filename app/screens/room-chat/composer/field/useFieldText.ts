import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from "react"
import type { TextInput, TextInputSelectionChangeEvent } from "react-native"
import { getCaret, setCaret } from "@/platform/inputs"
import { type Composition, useContents } from "../composition"
import { followTyping, replacePart, showStored } from "./shownText"
import { wordAt } from "./suggestions"

/** Shows the text of the composition in the field. Returns the functions that change it there. */
export const useFieldText = (input: RefObject<TextInput | null>, composition: Composition) => {
  const { text: value } = useContents(composition)
  const [place, setPlace] = useState<Place>()
  /** Where to put the caret after the next render. Browsers move it to the end of a new text. */
  const wantedCaret = useRef<number>(undefined)

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change of the text
  useLayoutEffect(() => {
    if (wantedCaret.current === undefined || !input.current) return
    setCaret(input.current, wantedCaret.current)
    wantedCaret.current = undefined
  }, [value, place, input])

  const actions = useMemo(() => {
    // Several events can arrive before React renders again.
    const getValue = () => composition.getContents().text
    const showLatest = () => showStored(getValue())
    const caretNow = () => (input.current ? getCaret(input.current) : showLatest().text.length)
    const change = (text: string, caret: number) => {
      setPlace({ value: text, caret })
      composition.change({ text })
    }
    /** Replaces a part of the shown text, and puts the caret after the new part. */
    const write = (start: number, end: number, written: string) => {
      const caret = start + showStored(written).text.length
      wantedCaret.current = caret
      change(replacePart(showLatest(), { start, end }, written), caret)
    }
    return {
      handleChangeText: (typed: string) => {
        const caret = caretNow()
        change(followTyping(showLatest(), typed, caret), caret)
      },
      handleSelectionChange: ({ nativeEvent }: TextInputSelectionChangeEvent) => {
        const next = { value: getValue(), caret: nativeEvent.selection.end }
        setPlace((known) =>
          known?.value === next.value && known.caret === next.caret ? known : next,
        )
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
  }, [input, composition])

  const shown = useMemo(() => showStored(value), [value])
  const caret = place?.value === value ? place.caret : undefined
  return { value, shown, caret, ...actions }
}

/** The position of the caret in the shown text, which doesn't count for another text. */
type Place = { value: string; caret: number }
