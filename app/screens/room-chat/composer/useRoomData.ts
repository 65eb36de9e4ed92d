import { useCallback, useMemo } from "react"
import { useGetTopics, useGetUsers } from "@/data/hooks"
import { canWrite } from "@/data/permissions"
import type { Topic, User } from "@/data/protocol"
import { chooseTopic } from "@/data/services"
import { hasOtherRecords, TopicsType } from "@/foundation"
import { useChat } from "../ChatProvider"
import { getMentionCandidates, isAddTopicRestricted } from "./roomRules"

/** Reads the people whom a message can mention, and the topics to which it can be sent. */
export const useRoomData = () => {
  const chat = useChat()
  const ids = getMentionCandidates(chat)
  const { data: roomMembers = NOBODY } = useGetUsers({ ids }, hasOtherRecords)
  const all = { roomId: chat.room.id, type: TopicsType.ALL }
  const { data: topics = NO_TOPICS } = useGetTopics(all)
  const activeTopics = useMemo(
    () => topics.filter((topic) => !topic.unfollowed && canWrite({ ...chat, topic })),
    [topics, chat],
  )
  return {
    isAddTopicRestricted: isAddTopicRestricted(chat),
    roomMembers,
    /** The topics in which the viewer can write. */
    activeTopics,
    /** Returns the topic to which a text is sent from here. */
    chooseTopic: useCallback((text: string) => chooseTopic(text, chat, topics), [chat, topics]),
  }
}
const NOBODY: readonly User[] = []
const NO_TOPICS: readonly Topic[] = []
