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
      onShow: () => setSelection((known) => ({ ...known, isMultiSelectEnabled: true })),
      onHide: () => setSelection(NOTHING),
      onToggle: () =>
        setSelection((known) =>
          known.isMultiSelectEnabled ? NOTHING : { ...known, isMultiSelectEnabled: true },
        ),
      handleChange: (id: string) => setSelection((known) => toggle(known, id)),
    }),
    [],
  )
  return useMemo(() => ({ ...selection, ...actions }), [selection, actions])
}

const toggle = (known: Selection, id: string): Selection => {
  const selectedItems = { ...known.selectedItems, [id]: !known.selectedItems[id] }
  return Object.values(selectedItems).some(Boolean) ? { ...known, selectedItems } : NOTHING
}
