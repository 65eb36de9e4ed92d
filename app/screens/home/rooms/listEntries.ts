import type { Invitation, Room } from "@/data/protocol"

/** The id of a room, or an invitation. */
export type Entry = string | { invitationId: string }

/** Returns the invitations and then the rooms. */
export const listEntries = ({
  rooms,
  invitations,
  viewerId,
}: {
  rooms: readonly Pick<Room, "id" | "banned" | "isValid">[]
  invitations: readonly Pick<Invitation, "id" | "isValid">[]
  viewerId?: string
}): Entry[] => [
  ...invitations
    .filter((invitation) => invitation.isValid())
    .map(({ id }) => ({ invitationId: id })),
  ...rooms.filter((room) => room.isValid() && !isBanned(room, viewerId)).map(({ id }) => id),
]

/** A room and an invitation can have the same id. */
export const keyOf = (entry: Entry): string =>
  typeof entry === "string" ? entry : `invitation ${entry.invitationId}`

const isBanned = ({ banned }: Pick<Room, "banned">, viewerId?: string): boolean =>
  viewerId !== undefined && banned.includes(viewerId)
