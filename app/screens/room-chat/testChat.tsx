import type { ReactNode } from "react"
import { useGetRoom, useGetTopic, useGetViewer } from "@/data/hooks"
import { ChatProvider } from "./ChatProvider"

/** For browser tests: the context of a chat whose room and topic are in the database. */
export const StoredChat = ({ roomId, topicId, isSearching, children }: StoredChatProps) => {
  const { data: room } = useGetRoom({ id: roomId })
  const { data: topic } = useGetTopic({ id: topicId })
  const { data: viewer } = useGetViewer()
  if (!room || !viewer) return null
  return (
    <ChatProvider
      room={room}
      topic={topic ?? { id: topicId }}
      viewer={viewer}
      isSearching={isSearching}
    >
      {children}
    </ChatProvider>
  )
}

type StoredChatProps = {
  roomId: string
  topicId: string
  isSearching?: boolean
  children?: ReactNode
}
