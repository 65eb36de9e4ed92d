import { RoomType } from "@/foundation"

export type RoomMember = { id: string; name?: string | null; avatar?: string | null }

type Room = {
  type?: RoomType | null
  members?: readonly (RoomMember | null | undefined)[]
  viewer?: { id: string } | null
}

/** Returns the other member of a direct chat, who provides its name and picture. */
export const findCompanion = ({ type, members, viewer }: Room): RoomMember | undefined =>
  type === RoomType.DIRECT
    ? (members?.find((member) => member && member.id !== viewer?.id) ?? undefined)
    : undefined
