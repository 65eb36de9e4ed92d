/*
 * Passes the typed text to `onSearch` half a second after the last change, and on leaving clears
 * both the search text and the route's `isSearching`.
 */
import { isTooShortToSearch } from "@/foundation"
import { useNavigation } from "@/platform/navigation"
import { InputSearch, type StyleBlocks } from "@/ui"
import { useCloseFirst, useDebouncedCallback } from "@/ui/hooks"

/** Searches the messages of the room. The arrow closes the search and shows the history again. */
export const SearchField = ({ onSearch }: { onSearch: (text: string) => void }) => {
  const navigation = useNavigation()
  const search = useDebouncedCallback(onSearch, 500)
  const leave = () => {
    // A pending search would otherwise run after the reset and bring the old text back.
    search.cancel()
    onSearch("")
    navigation?.setParams({ isSearching: false })
  }
  useCloseFirst(true, leave)
  return (
    <InputSearch
      autoFocus
      onChangeText={(text) => {
        // Text that is too short drops the pending search, but the last one that ran stays in
        // effect.
        if (isTooShortToSearch(text)) search.cancel()
        else search(text)
      }}
      onLeave={leave}
      containerStyle={blocks.field}
    />
  )
}

const blocks = {
  field: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
