/*
 * Keeps the selection mode and the selected ids in one state, so that both change together. The
 * actions compute the next state from the latest one, which lets them stay the same functions for
 * the life of the component.
 */
import { useMemo, useState } from "react"

type Selection = {
  isMultiSelectEnabled: boolean
  /** The selected messages, by their ids. */
  selectedItems: Readonly<Record<string, boolean>>
}

const NOTHING: Selection = { isMultiSelectEnabled: false, selectedItems: {} }

/** The selected messages. The selection mode ends when the last message is deselected. */
export const useMessagesMultiSelect = () => {
  const [selection, setSelection] = useState(NOTHING)
  const actions = useMemo(
    () => ({
      // The mode can be on with nothing selected: it only ends by itself after a change of the
      // selection.
      onShow: () => setSelection((known) => ({ ...known, isMultiSelectEnabled: true })),
      onHide: () => setSelection(NOTHING),
      onToggle: () =>
        setSelection((known) =>
          known.isMultiSelectEnabled ? NOTHING : { ...known, isMultiSelectEnabled: true },
        ),
      handleChange: (id: string) =>
        setSelection((known) => select(known, { [id]: !known.selectedItems[id] })),
      deselect: (ids: readonly string[]) =>
        setSelection((known) =>
          select(known, Object.fromEntries(ids.map((id) => [id, false] as const))),
        ),
    }),
    [],
  )
  return useMemo(() => ({ ...selection, ...actions }), [selection, actions])
}

/**
 * Deselected ids stay as `false`, so the values count and not the keys. From `{ 1: true, 2: true
 * }`, deselecting "1" gives `{ 1: false, 2: true }`, and deselecting "2" as well gives `NOTHING`.
 */
const select = (known: Selection, changes: Selection["selectedItems"]): Selection => {
  const selectedItems = { ...known.selectedItems, ...changes }
  return Object.values(selectedItems).some(Boolean) ? { ...known, selectedItems } : NOTHING
}
