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

/** The list of invitations and rooms. A search filters them by name. */
export const Rooms = memo(({ rooms, searchValue }: RoomsProps) => {
  useLocale()
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherMembers)
  const listed = listEntries({ rooms, invitations, viewerId, searchValue })
  // biome-ignore lint/correctness/useExhaustiveDependencies: compares the entries by value
  const entries = useMemo(() => listed, [JSON.stringify(listed)])
  const list = useRef<LegendListRef>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll to the first match
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false })
  }, [searchValue])
  return (
    <LegendList
      ref={list}
      // `LegendList` renders a DOM element, which doesn't support `testID`.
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
