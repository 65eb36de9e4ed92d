import { useMemo } from "react"
import { useGetTopics, useGetUsers } from "@/data/hooks"
import type { Topic, User } from "@/data/protocol"
import { shouldUpdateCollection } from "@/foundation"
import { getMentionCandidates, isAddTopicRestricted, isRoomAdmin } from "./roomRules"
import type { BottomBarProps } from "./types"

/** Whom a message can mention, where it can go, and what the viewer may do in the room. */
export const useRoomData = ({
  room,
  topic,
  viewer,
  isCreatorOrAdmin = false,
}: Pick<BottomBarProps, "room" | "topic" | "viewer" | "isCreatorOrAdmin">) => {
  const isAdmin = isRoomAdmin(room, viewer)
  const ids = getMentionCandidates(room, isAdmin)
  const { data: roomMembers = NOBODY } = useGetUsers({ ids }, hasOtherMembers)
  const { data: storedTopics = NO_TOPICS } = useGetTopics({ roomId: room.id })
  const activeTopics = useMemo(
    () => storedTopics.filter(({ isLocked }) => !isLocked || isCreatorOrAdmin),
    [storedTopics, isCreatorOrAdmin],
  )
  return {
    isAdmin,
    isAddTopicRestricted: isAddTopicRestricted(room, topic, viewer),
    roomMembers,
    storedTopics,
    /** Where the viewer can write. */
    activeTopics,
  }
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const NOBODY: readonly User[] = []
const NO_TOPICS: readonly Topic[] = []
