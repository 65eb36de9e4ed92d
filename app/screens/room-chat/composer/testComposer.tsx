/*
 * Puts a real composer under a bare message list, so that tests can read the result of sending as
 * text. `Chat` sets up the room and topic, which `PlainChat` then gets from `useChat`. One
 * composition goes both to the `BottomBar` and to the caller's `ref`, so a test can act on what
 * the composer shows.
 */
import { type Ref, useImperativeHandle } from "react"
import { Text, View } from "react-native"
import { useGetMessages } from "@/data/hooks"
import { TopicType } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { useChat } from "../ChatProvider"
import { StoredChat } from "../testChat"
import { BottomBar, type BottomBarProps, type Composition, useComposition } from "."

/** For browser tests: the messages of a room as plain text, with the composer below them. */
export const Chat = ({ roomId, topicId, ...rest }: ChatProps) => (
  <StoredChat roomId={roomId} topicId={topicId}>
    <PlainChat {...rest} />
  </StoredChat>
)

const PlainChat = ({ ref, ...rest }: Omit<ChatProps, "roomId" | "topicId">) => {
  const { room, topic } = useChat()
  const { data: messages = [] } = useGetMessages({ roomId: room.id, topicId: topic.id })
  // Only the comments on a message have a thread id; in other topics it stays undefined.
  const threadId = topic.type === TopicType.Comment ? topic.id : undefined
  const composition = useComposition({ roomId: room.id, threadId }, topic.id)
  useImperativeHandle(ref, () => composition)
  return (
    <View style={FILLING}>
      <View style={LIST}>
        {messages.toReversed().map(({ id, content, type, state }) => (
          <Text key={id}>{`${content?.message ?? type} (${state})`}</Text>
        ))}
      </View>
      <BottomBar composition={composition} canExpand {...rest} />
      <AlertHost />
    </View>
  )
}

type ChatProps = Partial<Omit<BottomBarProps, "ref">> & {
  roomId: string
  topicId: string
  ref?: Ref<Composition>
}

const FILLING = { flex: 1 }
/**
 * Content that doesn't fit is cut off at the top, so the messages next to the composer stay
 * visible.
 */
const LIST = { flex: 1, justifyContent: "flex-end", overflow: "hidden", padding: 12 } as const
