/*
 * Turns the people of a room into one flat list in which titles and members alternate, ready to be
 * drawn row by row. A single pass puts each person into the first section that fits, and then the
 * sections are joined in a fixed order. The viewer's permissions decide whether assistants are
 * told apart and whether the banned section is included.
 */
import { canManageMembers, canSeeMemberDetails, type InRoom } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"

export type MemberRole = "creator" | "admin" | "assistant"
export type TitledSection = "subscribers" | "followers" | "banned"

export type MemberEntry =
  | { id: string; role?: MemberRole; isSubscriber?: boolean }
  | { title: TitledSection; count: number; isFirst: boolean }

/**
 * Sorts the people of a room into sections: admins, assistants, subscribers, followers and banned
 * members. Each person is in one section only. The people keep their order.
 */
export const listMembers = ({ room, viewer, people }: Situation): MemberEntry[] => {
  const isDetailed = canSeeMemberDetails({ room, viewer })
  const [admins, assistants] = [new Set(room.admins), new Set(room.assistants)]
  const [subscribers, banned] = [new Set(room.subscribers), new Set(room.banned)]
  // Puts the creator among the admins even if `room.admins` lacks them. The set is a copy, so the
  // room's own list stays as it is.
  admins.add(room.creatorId)
  const sections: Record<SectionName, MemberEntry[]> = {
    admins: [],
    assistants: [],
    subscribers: [],
    followers: [],
    banned: [],
  }
  for (const { id } of people) {
    const isAssistant = isDetailed && assistants.has(id)
    // "admin" is merely the fallback and is computed for followers too. The branches below use it
    // only for ids found in `admins`.
    const role = isAssistant ? "assistant" : id === room.creatorId ? "creator" : "admin"
    // The order of these checks settles overlaps. Banned comes first, so a banned person is never
    // counted as a follower, even when the viewer doesn't get the banned section.
    if (banned.has(id)) sections.banned.push({ id, ...(isAssistant && { role }) })
    else if (isAssistant) sections.assistants.push({ id, role })
    else if (admins.has(id)) sections.admins.push({ id, role })
    else if (subscribers.has(id)) sections.subscribers.push({ id, isSubscriber: true })
    else sections.followers.push({ id })
  }
  const entries = [...sections.admins, ...sections.assistants]
  // `slice(0, -1)` leaves out "banned", which therefore has to stay last in `TITLED`.
  for (const title of canManageMembers({ room, viewer }) ? TITLED : TITLED.slice(0, -1)) {
    const members = sections[title]
    if (!members.length) continue
    // True only if no admins, assistants or earlier section precede this title, so that no line is
    // drawn at the very top.
    entries.push({ title, count: members.length, isFirst: entries.length === 0 })
    for (const member of members) entries.push(member)
  }
  return entries
}

type Situation = Pick<InRoom, "viewer"> & {
  room: InRoom["room"] & Pick<Room, "subscribers">
  people: readonly Pick<User, "id">[]
}

type SectionName = "admins" | "assistants" | TitledSection

const TITLED: readonly TitledSection[] = ["subscribers", "followers", "banned"]
