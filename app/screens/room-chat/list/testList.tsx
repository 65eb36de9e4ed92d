import { type Ref, useState } from "react"
import { View } from "react-native"
import { useGetMessages, useGetRoom, useGetTopic, useGetViewer } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import type { Api } from "@/data/services"
import { generateId, MessageState, MessageType, noop, shouldUpdateCollection } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Messages } from "./Messages"
import type { MessagesHandle, MessagesProps } from "./types"

/** For browser tests: the list as a screen shows it, with its menus. */
export const List = ({ roomId, topicId, ...given }: ListProps) => {
  const { data: room } = useGetRoom({ id: roomId })
  const { data: topic } = useGetTopic({ id: topicId })
  const { data: viewer } = useGetViewer()
  const { data: messages = [] } = useGetMessages({ roomId, topicId }, hasOtherMembers)
  const [pressedMessage, setPressedMessage] = useState<Message>()
  if (!room || !viewer) return null
  return (
    <View style={{ flex: 1 }}>
      <Messages
        key={topicId}
        assistantFor="-1"
        canManageMessage={false}
        canWriteMessage
        isActionsAvailable
        isCommentsAvailable
        isMultiSelectEnabled={false}
        messages={messages}
        messagesUuidsWithComments={[]}
        multiSelectedMessageIds={{}}
        onChangePressedMessage={(event) => setPressedMessage(event?.message)}
        onEditMessage={noop}
        onGetMessageDeepLink={noop}
        onMultiSelectItemPress={noop}
        onPressBuyProduct={noop}
        onPressPayment={noop}
        onPressRedEnvelope={noop}
        onPressResend={noop}
        onReactionPress={noop}
        onReply={noop}
        onShowMultiSelect={noop}
        onShowTipMessage={noop}
        onToggleComment={noop}
        pressedMessage={pressedMessage}
        room={room}
        topic={topic ?? { id: topicId }}
        viewer={viewer}
        {...given}
      />
      <AlertHost />
    </View>
  )
}

type ListProps = Partial<MessagesProps> & {
  roomId: string
  topicId: string
  ref?: Ref<MessagesHandle>
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])

/** Messages of uneven height, one a minute, the last one `until`. They are stored as read. */
export const describeMessages = (
  { roomId, topicId, creatorId }: { roomId: string; topicId: string; creatorId: string },
  count: number,
  { until = Date.now(), read = true, name = "Message" } = {},
) =>
  Array.from({ length: count }, (_, index) => {
    const id = generateId()
    const created = new Date(until - (count - 1 - index) * 60_000)
    return {
      id,
      uuid: `00000000-0000-4000-${id.slice(0, 4)}-${id.slice(4)}`,
      created,
      modified: created,
      state: MessageState.NEW,
      type: MessageType.TEXT,
      creatorId,
      roomId,
      topicId,
      read,
      content: { message: `${name} ${index + 1}. ${WORDS.slice(0, (index * 53) % WORDS.length)}` },
    }
  })

const WORDS = "Light falls on the harbour, and the morning smells of bread. ".repeat(8)

export const storeMessages = ({ db }: Api, messages: ReturnType<typeof describeMessages>): void =>
  db.saveAll("Message", messages)
