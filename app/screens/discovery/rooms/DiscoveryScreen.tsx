/*
 * Chooses which rooms the discovery tab lists and passes them to the grid. `useDiscoveryRooms`
 * supplies the recommended rooms, which are narrowed down by the categories in the route
 * parameters and by the search text in local state. The header changes both through the handle: it
 * opens the category picker, which returns its selection as route parameters, and toggles the
 * search field.
 */
import { type Ref, useImperativeHandle, useMemo, useState } from "react"
import { View } from "react-native"
import { useApi, useGuestHandler } from "@/data/hooks"
import { errors } from "@/foundation"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { ListStatus, Loader, type StyleBlocks, useStyles } from "@/ui"
import { chooseRooms, searchRooms } from "./chooseRooms"
import { Grid } from "./Grid"
import { SearchField } from "./SearchField"
import { useDiscoveryRooms } from "./useDiscoveryRooms"

/** The discovery tab: the public rooms that the service recommends, by category or by text. */
export const DiscoveryScreen = ({ isGuest, focused, ref }: DiscoveryScreenProps) => {
  const [styles] = useStyles([blocks])
  const { selectedCategories } = useRouteParameters("General")
  const { rooms, friends, hasFailed, reload } = useDiscoveryRooms({ isGuest, focused })
  const [isSearching, setSearching] = useState(false)
  const [searchValue, setSearchValue] = useState("")

  const searchDiscoveryRooms = useApi("searchDiscoveryRooms")
  // Guests search within the rooms already loaded, while for others the service searches, limited
  // to the selected categories. The memo keeps an ordinary render from starting another search.
  const entries = useMemo(() => {
    const chosen = chooseRooms(rooms ?? [], selectedCategories)
    if (!searchValue) return chosen
    if (isGuest) return searchRooms(chosen, searchValue)
    return searchDiscoveryRooms(searchValue, selectedCategories?.map(({ id }) => id) ?? [])
  }, [rooms, selectedCategories, searchValue, isGuest, searchDiscoveryRooms])

  // Clears the text on opening as well as on closing, so that a hidden field never keeps filtering
  // the list.
  const toggleSearch = () => {
    setSearchValue("")
    setSearching(!isSearching)
  }
  // Without a list of dependencies, the handle is renewed on each render, so `search` sees the
  // current `isSearching`.
  useImperativeHandle(ref, () => ({
    gotToCategories: () => Navigation.push("DiscoveryCategory", { selectedCategories }),
    search: toggleSearch,
    clearSelection: () => Navigation.setParams({ selectedCategories: undefined }),
  }))
  const { guestHandler } = useGuestHandler()
  // Passes on at most three categories, which is as many as the picker accepts for a room.
  const create = useMemo(
    () =>
      guestHandler(() =>
        Navigation.push("RoomAdd", { selectedCategories: selectedCategories?.slice(0, 3) }),
      ),
    [guestHandler, selectedCategories],
  )

  // These early returns must stay below all hooks, as React needs the same hooks in each render.
  // The failure is checked first, or else missing rooms would show the loader and hide the way to
  // reload.
  if (hasFailed) return <ListStatus error={errors.somethingWentWrong()} onReload={reload} />
  if (!rooms) return <Loader />
  return (
    <View style={styles.screen}>
      {isSearching && (
        <SearchField isShown={focused} onSearch={setSearchValue} onClose={toggleSearch} />
      )}
      <Grid entries={entries} friends={friends} onCreate={create} />
    </View>
  )
}

export type DiscoveryScreenProps = {
  isGuest: boolean
  /** The tab is selected. */
  focused: boolean
  ref?: Ref<DiscoveryHandle>
}

/** Lets the header of the home screen control the tab. */
export type DiscoveryHandle = {
  gotToCategories: () => void
  search: () => void
  clearSelection: () => void
}

const blocks = {
  screen: { flex: 1 },
} satisfies StyleBlocks
