import type { Message, Room, Topic, User } from "@/data/protocol"
import { RoomType } from "@/foundation"

/**
 * The role of a person in a room. A person can have several roles, for example admin and assistant.
 * Only "visitor" and "banned" exclude all others.
 */
export type Role =
  | "creator"
  | "admin"
  /** Acts on behalf of the creator. */
  | "assistant"
  /** Everybody who belongs to the room, including the creator, the admins and the assistants. */
  | "member"
  /** A member who created the topic in question. */
  | "topicCreator"
  /** A member who wrote the message in question. */
  | "author"
  /** Previews the room without having joined it. */
  | "visitor"
  | "banned"

export type PersonInRoom = {
  room: Pick<Room, "type" | "creatorId" | "admins" | "assistants" | "banned" | "isPeeked">
  viewer: Pick<User, "id">
}

export const getRoles = ({ room, viewer, topic, message }: Situation): Role[] => {
  const { id } = viewer
  if (room.banned.includes(id)) return ["banned"]
  if (room.isPeeked) return ["visitor"]
  const roles: Role[] = ["member"]
  // The service names the viewer as the creator of the notification channel, but only the service
  // writes there, and no user can manage it.
  if (room.type === RoomType.NOTIFICATION_CHANNEL) return roles
  // The creator isn't always among the admins.
  if (room.creatorId === id) roles.push("creator")
  if (room.admins.includes(id)) roles.push("admin")
  if (room.assistants.includes(id)) roles.push("assistant")
  if (topic?.creatorId === id) roles.push("topicCreator")
  if (message?.creatorId === id) roles.push("author")
  return roles
}

type Situation = PersonInRoom & {
  topic?: Partial<Pick<Topic, "creatorId">>
  message?: Pick<Message, "creatorId">
}

/** The creator, the admins and the assistants run a room together. */
export const isInTeam = (situation: PersonInRoom): boolean =>
  getRoles(situation).some((role) => TEAM.includes(role))

const TEAM: readonly Role[] = ["creator", "admin", "assistant"]
