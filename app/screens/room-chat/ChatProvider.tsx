import { createContext, type ReactNode, use, useMemo } from "react"
import type { Room, ShownTopic, User } from "@/data/protocol"
import type { InactiveTopicType } from "@/foundation"
import { type ChatRights, getChatRights } from "./rights"

/** What all parts of a chat need to know. The permissions of `@/data/permissions` accept it as is. */
export type Chat = {
  room: Room
  topic: ShownTopic
  viewer: User
  /** The chat shows the comments on a message. */
  isCommentsMode: boolean
  isSearching: boolean
  /** Set if the topic was deleted, or the viewer doesn't follow it. */
  inactiveMode?: InactiveTopicType
  rights: ChatRights
}

/**
 * Gives a chat its context. The context changes only with the room, the topic, the viewer and the
 * mode. Message rows don't read it: they get plain values, so that a change redraws only the rows
 * that it concerns.
 */
export const ChatProvider = (props: ChatProviderProps) => {
  const { room, topic, viewer, inactiveMode, children } = props
  const { isCommentsMode = false, isSearching = false } = props
  const chat = useMemo(() => {
    const shown = { room, topic, viewer, inactiveMode, isCommentsMode, isSearching }
    return { ...shown, rights: getChatRights(shown) }
  }, [room, topic, viewer, inactiveMode, isCommentsMode, isSearching])
  return <ChatContext value={chat}>{children}</ChatContext>
}

type ChatProviderProps = Pick<Chat, "room" | "topic" | "viewer" | "inactiveMode"> &
  Partial<Pick<Chat, "isCommentsMode" | "isSearching">> & { children: ReactNode }

export const useChat = (): Chat => {
  const chat = use(ChatContext)
  if (!chat) throw new Error("useChat needs a ChatProvider around it")
  return chat
}

const ChatContext = createContext<Chat | undefined>(undefined)
