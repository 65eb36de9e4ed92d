import { useMemo } from "react"
import { useGetTopics, useGetUsers } from "@/data/hooks"
import { canWrite } from "@/data/permissions"
import type { Topic, User } from "@/data/protocol"
import { shouldUpdateCollection } from "@/foundation"
import { useChat } from "../ChatProvider"
import { getMentionCandidates, isAddTopicRestricted } from "./roomRules"

/** Reads the people whom a message can mention, and the topics to which it can be sent. */
export const useRoomData = () => {
  const chat = useChat()
  const ids = getMentionCandidates(chat)
  const { data: roomMembers = NOBODY } = useGetUsers({ ids }, hasOtherMembers)
  const { data: storedTopics = NO_TOPICS } = useGetTopics({ roomId: chat.room.id })
  const activeTopics = useMemo(
    () => storedTopics.filter((topic) => canWrite({ ...chat, topic })),
    [storedTopics, chat],
  )
  return {
    isAddTopicRestricted: isAddTopicRestricted(chat),
    roomMembers,
    storedTopics,
    /** The topics in which the viewer can write. */
    activeTopics,
  }
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const NOBODY: readonly User[] = []
const NO_TOPICS: readonly Topic[] = []
