import { type Ref, useImperativeHandle, useRef, useState } from "react"
import { Text, View } from "react-native"
import { useGetMessages } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { AlertHost } from "@/platform/dialogs"
import { dismissKeyboard } from "@/platform/keyboard"
import { useChat } from "../ChatProvider"
import { StoredChat } from "../testChat"
import { BottomBar, type BottomBarProps, type ComposerHandle } from "."

/** For browser tests: the messages of a room as plain text, with the composer below them. */
export const Chat = ({ roomId, topicId, ...rest }: ChatProps) => (
  <StoredChat roomId={roomId} topicId={topicId}>
    <PlainChat {...rest} />
  </StoredChat>
)

const PlainChat = ({ ref, ...rest }: Omit<ChatProps, "roomId" | "topicId">) => {
  const { room, topic } = useChat()
  const { data: messages = [] } = useGetMessages({ roomId: room.id, topicId: topic.id })
  const composer = useRef<ComposerHandle>(null)
  const [replyMessage, setReplyMessage] = useState<Message>()
  const [editMessage, setEditMessage] = useState<Message>()

  const handle: ChatHandle = {
    composer,
    reply: ({ message, isHideKeyboard = true, isRestored } = {}) => {
      setEditMessage(undefined)
      setReplyMessage(message)
      if (isRestored) return
      if (message) return composer.current?.focusKeyboard()
      if (!isHideKeyboard) return
      dismissKeyboard()
      composer.current?.setInputValue("")
    },
    edit: ({ message } = {}) => {
      setReplyMessage(undefined)
      setEditMessage(message)
      if (message) return
      dismissKeyboard()
      composer.current?.setInputValue("")
    },
  }
  useImperativeHandle(ref, () => handle)
  return (
    <View style={FILLING}>
      <View style={LIST}>
        {messages.toReversed().map(({ id, content, type, state }) => (
          <Text key={id}>{`${content?.message ?? type} (${state})`}</Text>
        ))}
      </View>
      <BottomBar
        ref={composer}
        canExpand
        replyMessage={replyMessage}
        editMessage={editMessage}
        onReply={handle.reply}
        onEditMessage={handle.edit}
        {...rest}
      />
      <AlertHost />
    </View>
  )
}

export type ChatHandle = {
  composer: React.RefObject<ComposerHandle | null>
  reply: NonNullable<BottomBarProps["onReply"]>
  edit: NonNullable<BottomBarProps["onEditMessage"]>
}

type ChatProps = Partial<Omit<BottomBarProps, "ref">> & {
  roomId: string
  topicId: string
  ref?: Ref<ChatHandle>
}

const FILLING = { flex: 1 }
const LIST = { flex: 1, justifyContent: "flex-end", overflow: "hidden", padding: 12 } as const
