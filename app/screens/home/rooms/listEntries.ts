import type { Invitation, Room } from "@/data/protocol"

/** The id of a room, or an invitation. */
export type Entry = string | { invitationId: string }

type Named = { name: string | null }

/** Returns the invitations and then the rooms. A search filters them by name. */
export const listEntries = ({
  rooms,
  invitations,
  viewerId,
  searchValue = "",
}: {
  rooms: readonly Pick<Room, "id" | "name" | "banned" | "isValid">[]
  invitations: readonly Pick<Invitation, "id" | "name" | "isValid">[]
  viewerId?: string
  searchValue?: string
}): Entry[] => {
  const searchText = searchValue.toLocaleLowerCase()
  const isFound = ({ name }: Named) => !searchText || name?.toLocaleLowerCase().includes(searchText)
  return [
    ...invitations
      .filter((invitation) => invitation.isValid() && isFound(invitation))
      .map(({ id }) => ({ invitationId: id })),
    ...rooms
      .filter((room) => room.isValid() && isFound(room) && !isBanned(room, viewerId))
      .map(({ id }) => id),
  ]
}

/** A room and an invitation can have the same id. */
export const keyOf = (entry: Entry): string =>
  typeof entry === "string" ? entry : `invitation ${entry.invitationId}`

const isBanned = ({ banned }: Pick<Room, "banned">, viewerId?: string): boolean =>
  viewerId !== undefined && banned.includes(viewerId)
