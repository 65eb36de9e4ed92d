import type { Room } from "@/data/protocol"
import { RoomType } from "@/foundation"

/** The service creates some rooms in the viewer's name. */
const GIVEN: readonly RoomType[] = [RoomType.NOTIFICATION_CHANNEL, RoomType.SUPPORT]

export const isOwnRoom = (
  { creatorId, type }: Pick<Room, "creatorId" | "type">,
  viewerId: string | undefined,
): boolean => creatorId === viewerId && !GIVEN.includes(type)
