import { memo, useCallback, useState } from "react"
import { View } from "react-native"
import { useGuestHandler, useHasSynced } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { isTooShortToSearch } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { SearchScreen } from "@/screens/search"
import { InputSearch, Loader, type StyleBlocks, useStyles } from "@/ui"
import { useCloseFirst, useDebouncedCallback } from "@/ui/hooks"
import { CreateRoomButton } from "./CreateRoomButton"
import { Rooms } from "./Rooms"

/** The rooms tab: a search field above the list, which a search replaces by its results. */
export const RoomsContainer = memo(({ hasOwnRoom, rooms }: RoomsContainerProps) => {
  const [styles] = useStyles([blocks])
  const { isGuestViewer } = useGuestHandler()
  // Guests have no rooms to wait for.
  const isComplete = useHasSynced() || isGuestViewer
  const [isSearching, setSearching] = useState(false)
  const [searchValue, setSearchValue] = useState("")
  const [chosen, setChosen] = useState({ text: "", count: 0 })
  const search = useDebouncedCallback(setSearchValue, 500)
  const choose = useCallback(
    (text: string) => setChosen(({ count }) => ({ text, count: count + 1 })),
    [],
  )
  const leave = () => {
    search.cancel()
    setSearchValue("")
    choose("")
    setSearching(false)
    dismissKeyboard()
  }
  useCloseFirst(isSearching, leave)
  return (
    <View style={styles.container}>
      {!isGuestViewer && (
        <InputSearch
          // A new field takes the chosen text, even if it's the same as last time.
          key={chosen.count}
          value={chosen.text}
          // Not on focus: the Tab key passes the field on its way to the rooms.
          onClick={() => setSearching(true)}
          onChangeText={(text) => {
            if (text) setSearching(true)
            if (isTooShortToSearch(text)) search.cancel()
            else search(text)
          }}
          onLeave={isSearching ? leave : undefined}
          containerStyle={blocks.search}
        />
      )}
      {isSearching ? (
        <SearchScreen searchValue={searchValue} onSetSearchValue={choose} />
      ) : !rooms.length && !isComplete ? (
        <Loader />
      ) : (
        <>
          {!hasOwnRoom && <CreateRoomButton />}
          <Rooms rooms={rooms} />
        </>
      )}
    </View>
  )
})

export type RoomsContainerProps = { hasOwnRoom: boolean; rooms: readonly Room[] }

const blocks = {
  container: { flex: 1 },
  search: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
