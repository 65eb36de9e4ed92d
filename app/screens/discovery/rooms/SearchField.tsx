import { InputSearch, type StyleBlocks } from "@/ui"
import { useCloseFirst, useDebouncedCallback } from "@/ui/hooks"

/** Searches the rooms to discover. An empty text shows all of them again, without a delay. */
export const SearchField = ({ isShown, onSearch, onClose }: SearchFieldProps) => {
  const search = useDebouncedCallback(onSearch, 500)
  useCloseFirst(isShown, onClose)
  return (
    <InputSearch
      autoFocus
      onChangeText={(text) => {
        search.cancel()
        if (text) search(text)
        else onSearch("")
      }}
      onLeave={onClose}
      containerStyle={blocks.field}
    />
  )
}

type SearchFieldProps = {
  /** The tab is selected. On the others, going back must not end the search. */
  isShown: boolean
  onSearch: (text: string) => void
  onClose: () => void
}

const blocks = {
  field: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
