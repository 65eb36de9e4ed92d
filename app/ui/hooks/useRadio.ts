/*
 * Keeps the flags of the options and the selected key in one state, so that a selection updates
 * both at once.
 */
import { useCallback, useState } from "react"

type Flags<Key extends string> = Readonly<Record<Key, boolean>>

/** A choice between options. Selecting an unknown key clears the flags, but not `selected`. */
export const useRadio = <Key extends string>(
  initial: Flags<Key>,
): readonly [flags: Flags<Key>, select: (key: Key) => void, selected: Key | ""] => {
  const [state, setState] = useState(() => {
    // If several flags are true, the last wins: `{ a: true, b: true }` gives "b". The flags
    // themselves stay as passed until the first selection. Without a true flag, the key is "".
    const selected: Key | "" = keysOf(initial).findLast((key) => initial[key]) ?? ""
    return { flags: initial, selected }
  })
  const select = useCallback(
    (key: Key) =>
      setState(({ flags, selected }) => ({
        flags: Object.fromEntries(
          keysOf(flags).map((other) => [other, other === key]),
        ) as Flags<Key>,
        selected: key in flags ? key : selected,
      })),
    [],
  )
  return [state.flags, select, state.selected]
}

const keysOf = <Key extends string>(flags: Flags<Key>) => Object.keys(flags) as Key[]
