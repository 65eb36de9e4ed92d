import type { Invitation, Room } from "@/data/protocol"

/** A room is named by its id alone. */
export type Entry = string | { invitationId: string }

type Named = { name: string | null }

/** Invitations come first. With a search, only what has the text in its name. */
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
  const wanted = searchValue.toLocaleLowerCase()
  const isFound = ({ name }: Named) => !wanted || name?.toLocaleLowerCase().includes(wanted)
  return [
    ...invitations
      .filter((invitation) => invitation.isValid() && isFound(invitation))
      .map(({ id }) => ({ invitationId: id })),
    ...rooms
      .filter((room) => room.isValid() && isFound(room) && !isBanned(room, viewerId))
      .map(({ id }) => id),
  ]
}

/** Rooms and invitations may have the same id. */
export const keyOf = (entry: Entry): string =>
  typeof entry === "string" ? entry : `invitation ${entry.invitationId}`

const isBanned = ({ banned }: Pick<Room, "banned">, viewerId?: string): boolean =>
  viewerId !== undefined && banned.includes(viewerId)
