import { LegendList } from "@legendapp/list/react-native"
import { memo, useMemo, useRef } from "react"
import { useGetInvitations, useGetViewer, useLocale } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common, SCALE, shouldUpdateCollection } from "@/foundation"
import { EmptyMessage } from "@/ui"
import { InvitationsListItem } from "./InvitationsListItem"
import { type Entry, keyOf, listEntries } from "./listEntries"
import { RoomsListItem } from "./RoomsListItem"

/** Invitations, then the rooms. With a search, only those with the text in their name. */
export const Rooms = memo(({ rooms, searchValue }: RoomsProps) => {
  useLocale()
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherMembers)
  const entries = useKept(
    useMemo(
      () => listEntries({ rooms, invitations, viewerId, searchValue }),
      [rooms, invitations, viewerId, searchValue],
    ),
  )
  return (
    <LegendList
      // The list is an element of the browser, not one of React Native's.
      data-testid="groups_list"
      aria-label="groups_list"
      data={entries}
      keyExtractor={keyOf}
      renderItem={renderEntry}
      estimatedItemSize={ROW_HEIGHT}
      ListEmptyComponent={searchValue ? <EmptyMessage>{common.notFound()}</EmptyMessage> : null}
      style={FILLING}
    />
  )
})

export type RoomsProps = { rooms: readonly Room[]; searchValue?: string }

const renderEntry = ({ item }: { item: Entry }) =>
  typeof item === "string" ? (
    <RoomsListItem roomId={item} />
  ) : (
    <InvitationsListItem invitationId={item.invitationId} />
  )

/** A change inside a room leaves the list as it is. */
const useKept = (entries: Entry[]): Entry[] => {
  const kept = useRef(entries)
  if (JSON.stringify(kept.current) !== JSON.stringify(entries)) kept.current = entries
  return kept.current
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const ROW_HEIGHT = 76 * SCALE
const FILLING = { flex: 1 }
