import { memo, useMemo } from "react"
import { useGetInvitations, useGetViewer, useLocale } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { SCALE, shouldUpdateCollection } from "@/foundation"
import { RowList } from "@/platform/lists"
import { InvitationsListItem } from "./InvitationsListItem"
import { type Entry, keyOf, listEntries } from "./listEntries"
import { RoomsListItem } from "./RoomsListItem"

/** The list of invitations and rooms. */
export const Rooms = memo(({ rooms }: RoomsProps) => {
  useLocale()
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherMembers)
  const listed = listEntries({ rooms, invitations, viewerId })
  // biome-ignore lint/correctness/useExhaustiveDependencies: compares the entries by value
  const entries = useMemo(() => listed, [JSON.stringify(listed)])
  return (
    <RowList
      rows={entries}
      keyOf={keyOf}
      renderRow={renderEntry}
      rowHeight={ROW_HEIGHT}
      testID="groups_list"
    />
  )
})

export type RoomsProps = { rooms: readonly Room[] }

const renderEntry = (entry: Entry) =>
  typeof entry === "string" ? (
    <RoomsListItem roomId={entry} />
  ) : (
    <InvitationsListItem invitationId={entry.invitationId} />
  )

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const ROW_HEIGHT = 76 * SCALE
