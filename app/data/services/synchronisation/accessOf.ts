import type { Room } from "@/data/protocol"

type Roles = Pick<
  Room,
  "creatorId" | "admins" | "assistants" | "subscribers" | "banned" | "isPeeked"
>

/**
 * What the viewer may read in a room. When this changes, the service sends other versions of the
 * same messages, for instance whole posts instead of their first words.
 */
export const accessOf = (room: Roles, viewerId = ""): string => {
  const { creatorId, admins, assistants, subscribers, banned, isPeeked } = room
  if (banned.includes(viewerId)) return "none"
  if ([creatorId, ...admins, ...assistants].includes(viewerId)) return "team"
  if (subscribers.includes(viewerId)) return "subscriber"
  // The list of members can't be used: in large rooms, it is incomplete.
  return isPeeked ? "guest" : "member"
}
