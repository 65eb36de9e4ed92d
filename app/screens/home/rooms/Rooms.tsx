/*
 * Merges the viewer's invitations and rooms into one list of light entries and hands it to
 * RowList. An entry holds only an id, and each row component reads its own data by that id. A
 * change inside a room therefore doesn't need a new list, which changes only when entries come, go
 * or move.
 */
import { memo, useMemo } from "react"
import { useGetInvitations, useGetViewer } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { getThemeValue, hasOtherRecords, SCALE } from "@/foundation"
import { RowList } from "@/platform/lists"
import { InvitationsListItem } from "./InvitationsListItem"
import { type Entry, keyOf, listEntries } from "./listEntries"
import { RoomsListItem } from "./RoomsListItem"

/** The list of invitations and rooms. */
export const Rooms = memo(({ rooms }: RoomsProps) => {
  const viewerId = useGetViewer(false).data?.id
  const { data: invitations = [] } = useGetInvitations(hasOtherRecords)
  // This builds a new array on each render, with new objects for the invitations. The memo below
  // keeps the earlier array while the JSON text, such as [{"invitationId":"1"},"1"], stays the
  // same, so RowList sees a new array only when the ids or their order change.
  const listed = listEntries({ rooms, invitations, viewerId })
  // biome-ignore lint/correctness/useExhaustiveDependencies: compares the entries by value
  const entries = useMemo(() => listed, [JSON.stringify(listed)])
  return (
    <RowList
      rows={entries}
      keyOf={keyOf}
      renderRow={renderEntry}
      rowHeight={ROW_HEIGHT}
      placeholder={PLACEHOLDER}
      testID="groups_list"
    />
  )
})

export type RoomsProps = { rooms: readonly Room[] }

/**
 * A plain string is the id of a room, an object is an invitation. The function stands outside the
 * component, so its identity never changes between renders.
 */
const renderEntry = (entry: Entry) =>
  typeof entry === "string" ? (
    <RoomsListItem roomId={entry} />
  ) : (
    <InvitationsListItem invitationId={entry.invitationId} />
  )
const ROW_HEIGHT = 76 * SCALE

/** The outlines of a room's picture, name and message. */
const PLACEHOLDER = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="340" height="72" fill="${getThemeValue("$neutralLightestColor")}">
    <rect x="16" y="15" width="42" height="42" rx="6"/>
    <rect x="70" y="15" width="140" height="16" rx="8"/>
    <rect x="70" y="43" width="250" height="12" rx="6"/>
  </svg>`,
)}`
