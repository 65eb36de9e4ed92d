import type { DiscoverableRoom } from "@/data/services"
import { ALL_CATEGORIES } from "@/foundation"
import { texts } from "../texts"

/** Shown instead of rooms if there are none. It invites the user to create the first one. */
type Placeholder = { id: typeof PLACEHOLDER_ID; name?: undefined; description: string }
const PLACEHOLDER_ID = "-1"

export type Entry = DiscoverableRoom | Placeholder

export const isPlaceholder = (entry: Entry): entry is Placeholder => entry.id === PLACEHOLDER_ID

/**
 * Returns the rooms that are in at least one of the selected categories, or a placeholder. The
 * service decides their order.
 */
export const chooseRooms = (
  rooms: readonly DiscoverableRoom[],
  selected: readonly { id: string }[] = [],
): readonly Entry[] => {
  const ids = new Set(selected.map(({ id }) => id))
  if (!ids.size || ids.has(ALL_CATEGORIES)) return rooms
  const chosen = rooms.filter(({ categories }) => categories?.some((id) => ids.has(id)))
  return chosen.length ? chosen : [{ id: PLACEHOLDER_ID, description: texts.noRooms() }]
}

/** For guests, who have no stored rooms to search. */
export const searchRooms = (entries: readonly Entry[], searchValue: string): readonly Entry[] => {
  const sought = searchValue.toLowerCase()
  return entries.filter(({ name, description }) =>
    [name, description].some((text) => text?.toLowerCase().includes(sought)),
  )
}
