import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import { memo, useMemo, useRef } from "react"
import { useGetInvitations, useGetViewer, useLocale } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { SCALE, shouldUpdateCollection } from "@/foundation"
import { InvitationsListItem } from "./InvitationsListItem"
import { type Entry, keyOf, listEntries } from "./listEntries"
import { RoomsListItem } from "./RoomsListItem"
import { useCalmScrolling } from "./useCalmScrolling"

/** The list of invitations and rooms. */
export const Rooms = memo(({ rooms }: RoomsProps) => {
  useLocale()
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherMembers)
  const listed = listEntries({ rooms, invitations, viewerId })
  // biome-ignore lint/correctness/useExhaustiveDependencies: compares the entries by value
  const entries = useMemo(() => listed, [JSON.stringify(listed)])
  const list = useRef<LegendListRef>(null)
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
      style={FILLING}
    />
  )
})

export type RoomsProps = { rooms: readonly Room[] }

const renderEntry = ({ item }: { item: Entry }) =>
  typeof item === "string" ? (
    <RoomsListItem roomId={item} />
  ) : (
    <InvitationsListItem invitationId={item.invitationId} />
  )

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const ROW_HEIGHT = 76 * SCALE
const FILLING = { flex: 1 }
