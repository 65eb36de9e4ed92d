import { RoomType } from "@/foundation"

export type RoomMember = { id: string; name?: string | null; avatar?: string | null }

type Room = {
  type?: RoomType | null
  members?: readonly (RoomMember | null | undefined)[]
  viewer?: { id: string } | null
}

/** A direct room goes by the other person in it, if there is one. */
export const findCompanion = ({ type, members, viewer }: Room): RoomMember | undefined =>
  type === RoomType.DIRECT
    ? (members?.find((member) => member && member.id !== viewer?.id) ?? undefined)
    : undefined
