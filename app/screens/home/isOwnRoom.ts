import type { Room } from "@/data/protocol"
import { RoomType } from "@/foundation"

/** Rooms that the server creates in the viewer's name. */
const AUTOMATIC_TYPES: readonly RoomType[] = [RoomType.NOTIFICATION_CHANNEL, RoomType.SUPPORT]

export const isOwnRoom = (
  { creatorId, type }: Pick<Room, "creatorId" | "type">,
  viewerId: string | undefined,
): boolean => creatorId === viewerId && !AUTOMATIC_TYPES.includes(type)
