import type { Room } from "@/data/protocol"
import {
  common,
  DEFAULT_TOPIC_ID,
  getTopicDisplayName,
  RoomType,
  roomOpeningType,
  SHOP_TOPIC_ID,
} from "@/foundation"

/** Whether the viewer can bring people into the room. */
export const couldAddUsers = (
  { type, opened }: Pick<Room, "type" | "opened">,
  { isPeeked, isCreatorOrAdmin }: { isPeeked: boolean; isCreatorOrAdmin: boolean },
): boolean =>
  type !== RoomType.DIRECT && !isPeeked && (opened === roomOpeningType.OPENED || isCreatorOrAdmin)

/** What stands below the room's name. */
export const describeTopic = (
  { id, name }: { id: string; name?: string },
  isSearching = false,
): string => {
  if (isSearching) return common.searchGroupSubtitle()
  if (name) return `#${getTopicDisplayName(name)}`
  return (SERVICE_NAMES[id] ?? common.generalTopicName)()
}

const SERVICE_NAMES: Partial<Record<string, () => string>> = {
  [SHOP_TOPIC_ID]: common.shopTopicName,
  [DEFAULT_TOPIC_ID]: common.generalTopicName,
}
