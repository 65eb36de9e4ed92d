import { Query } from "@/data/protocol"
import { RoomType } from "@/foundation"
import type { Api } from "../Api"

/**
 * Continues the filter of messages or topics, so that it leaves out those of the viewer's private room.
 * The list of rooms doesn't show it, so a search mustn't lead there.
 */
export const exceptPrivate = ({ db }: Api): string => {
  const rooms = db.getCollection("Room").filtered("type == $0", RoomType.PRIVATE).snapshot()
  const ids = rooms.map(({ id }) => id)
  return ids.length ? ` AND (${Query.AND("roomId", ids, "!=")})` : ""
}
