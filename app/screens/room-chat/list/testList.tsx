/*
 * Sets up the real message list for browser tests, on top of a stored chat. `makeMessages` builds
 * records, `storeMessages` puts them into the database, and `List` shows what its hooks read from
 * there for the room and topic. The topic id is the key of the inner component, so another topic
 * starts with fresh state. Props given to `List` replace the defaults, including the messages.
 */
import { useRef } from "react"
import { View } from "react-native"
import { useGetMessages } from "@/data/hooks"
import type { Api } from "@/data/services"
import { generateId, hasOtherRecords, MessageState, MessageType, noop } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { useMessagesMultiSelect } from "@/ui/hooks"
import { useActiveMessage } from "../actions/useActiveMessage"
import { usePayment } from "../actions/usePayment"
import { useChat } from "../ChatProvider"
import { useComposition } from "../composer"
import { StoredChat } from "../testChat"
import { Messages } from "./Messages"
import type { MessagesProps } from "./types"

/** For browser tests: the message list with its menus. */
export const List = ({ roomId, topicId, ...given }: ListProps) => (
  <View style={{ flex: 1 }}>
    <StoredChat roomId={roomId} topicId={topicId}>
      <MessagesOfChat key={topicId} {...given} />
    </StoredChat>
    <AlertHost />
  </View>
)

const MessagesOfChat = (given: Partial<MessagesProps>) => {
  const { room, topic } = useChat()
  const place = { roomId: room.id, topicId: topic.id }
  const { data: messages = [] } = useGetMessages(place, hasOtherRecords)
  const composition = useComposition({ roomId: room.id }, topic.id)
  const actions = useActiveMessage(composition, useRef(null))
  const selection = useMessagesMultiSelect()
  const payment = usePayment()
  return (
    <Messages
      actions={actions}
      messages={messages}
      onShowTipMessage={noop}
      payment={payment}
      selection={selection}
      {...given}
    />
  )
}

type ListProps = Partial<MessagesProps> & { roomId: string; topicId: string }

/**
 * Creates messages, one per minute, the last one at `until`. They have different heights, unless they
 * are short.
 */
export const makeMessages = (
  { roomId, topicId, creatorId }: { roomId: string; topicId: string; creatorId: string },
  count: number,
  { until = Date.now(), read = true, name = "Message", isShort = false } = {},
) =>
  Array.from({ length: count }, (_, index) => {
    // The uuid is built from this id, so different ids also give different uuids.
    const id = generateId()
    // Lengths go 0, 53, 106 and so on, and wrap around at the 488 characters of `WORDS`: index 10
    // gives 530 % 488 = 42.
    const length = isShort ? 0 : (index * 53) % WORDS.length
    // With a `count` of 3, the messages are 2, 1 and 0 minutes older than `until`. The array
    // therefore runs from old to new, opposite to the history that the list takes.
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
      content: { message: `${name} ${index + 1}. ${WORDS.slice(0, length)}` },
    }
  })

const WORDS = "Light falls on the harbour, and the morning smells of bread. ".repeat(8)

export const storeMessages = ({ db }: Api, messages: ReturnType<typeof makeMessages>): void =>
  db.saveAll("Message", messages)
