import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import { memo, useEffect, useMemo, useRef } from "react"
import { useGetInvitations, useGetViewer, useLocale } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common, SCALE, shouldUpdateCollection } from "@/foundation"
import { EmptyMessage } from "@/ui"
import { InvitationsListItem } from "./InvitationsListItem"
import { type Entry, keyOf, listEntries } from "./listEntries"
import { RoomsListItem } from "./RoomsListItem"
import { useCalmScrolling } from "./useCalmScrolling"

/** Invitations, then the rooms. With a search, only those with the text in their name. */
export const Rooms = memo(({ rooms, searchValue }: RoomsProps) => {
  useLocale()
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherMembers)
  const listed = listEntries({ rooms, invitations, viewerId, searchValue })
  // biome-ignore lint/correctness/useExhaustiveDependencies: changes within a room don't touch the list
  const entries = useMemo(() => listed, [JSON.stringify(listed)])
  const list = useRef<LegendListRef>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was found is seen from its start
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false })
  }, [searchValue])
  return (
    <LegendList
      ref={list}
      // The list is an element of the browser, not one of React Native's.
      data-testid="groups_list"
      data={entries}
      keyExtractor={keyOf}
      renderItem={renderEntry}
      estimatedItemSize={ROW_HEIGHT}
      maintainVisibleContentPosition={useCalmScrolling(list, entries)}
      ListEmptyComponent={
        searchValue ? <EmptyMessage>{common.notFound()}</EmptyMessage> : undefined
      }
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

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const ROW_HEIGHT = 76 * SCALE
const FILLING = { flex: 1 }
