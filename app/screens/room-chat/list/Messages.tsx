/*
 * Shows the history of a topic, with a notice if it is empty, announcements for screen readers and
 * a button to the end, or search results while there is a search text. The history feeds the hooks
 * for the scroll target, the unread messages and the view counts, and their results decide where
 * the list starts, which row is selected and where the separators stand. A scroll by the user, a
 * press on the button or a jump to another message first gives up the position that was chosen for
 * the viewer.
 */
import { memo, useCallback, useImperativeHandle, useMemo, useRef, useState } from "react"
import { View } from "react-native"
import { AudioPlayerProvider } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { common, controls, SERVICE_TOPIC_IDS } from "@/foundation"
import { ButtonScrollTo, EmptyData } from "@/ui"
import { useUnchanged } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import { FoundMessages } from "./FoundMessages"
import { HistoryList, type HistoryListHandle } from "./HistoryList"
import { renderMessage } from "./MessageRow"
import { NewMessages } from "./NewMessages"
import type { History } from "./section"
import { chooseSeparator } from "./separators"
import type { MessagesProps } from "./types"
import { useListContext } from "./useListContext"
import { useTarget } from "./useTarget"
import { useUnread } from "./useUnread"
import { useViewCounts } from "./useViewCounts"

/** The messages of a topic, or the search results of the whole room. */
export const Messages = memo((props: MessagesProps) => (
  <AudioPlayerProvider>
    <MessageList {...props} />
  </AudioPlayerProvider>
))

const MessageList = (props: MessagesProps) => {
  const { searchValue, isLoading = false } = props
  const list = useRef<HistoryListHandle>(null)
  const history = useShownHistory(props.messages)
  const target = useTarget(list, history, props.messageUuidToScrollTo)
  const { unread, forgetUnread, stayHere } = useUnread(
    list,
    history,
    isLoading,
    props.messageUuidToScrollTo,
  )
  /** The viewer chooses what to read. Messages that arrive late must not move the list any more. */
  const leave = () => {
    target.leaveTarget()
    stayHere()
  }
  const followViews = useViewCounts(history)
  const context = useListContext(props, history, {
    selectedId: target.selectedId,
    showMessage: (uuid) => {
      // The old target has to be left first, so that the one set afterwards remains.
      leave()
      target.showMessage(uuid)
    },
  })
  // Stays the same function until `unread` changes, so a render for another reason doesn't put a
  // new value into `shared`.
  const chooseRowSeparator = useCallback(
    (message: Message, older?: Message) => chooseSeparator(message, older, unread),
    [unread],
  )
  const shared = useUnchanged({ ...context, chooseSeparator: chooseRowSeparator })
  const [isAway, setIsAway] = useState(false)
  // The list is looked up when the handle is called. While search results replace it, the ref is
  // null and the call does nothing.
  useImperativeHandle(props.ref, () => ({ showNewest: () => list.current?.showNewest() }))

  const isPaused = props.actions.pressedMessage !== undefined
  // The hooks above run during a search, too, because React needs the same hooks in each render. A
  // new search text is also a new key, which discards the state of the former results.
  if (searchValue) {
    return (
      <FoundMessages
        key={searchValue}
        context={context}
        isPaused={isPaused}
        searchValue={searchValue}
      />
    )
  }
  return (
    <View style={FILLING}>
      <HistoryList
        ref={list}
        isPaused={isPaused}
        messages={history}
        onRest={followViews}
        onScroll={(distance) => {
          setIsAway(distance >= AWAY)
          // `isAway` still has its value from the last render, so this is true only on the way
          // back to the end: from 250 points to 40, but not from 40 to 10 afterwards.
          if (isAway && distance < AWAY) forgetUnread()
        }}
        onUserScroll={leave}
        renderMessage={renderMessage}
        shared={shared}
        startAt={target.startAt ?? unread?.message}
      />
      {history.length === 0 && !isLoading && (
        <View style={EMPTY}>
          <EmptyData iconName="comment" description={common.noMessage()} />
        </View>
      )}
      <NewMessages history={history} isLoading={isLoading} />
      <ButtonScrollTo
        testID="scroll_to_newest"
        accessibilityLabel={[controls.toNewest(), unread && common.unreadMessages(unread.count)]
          .filter(Boolean)
          .join(", ")}
        isVisible={isAway}
        onPress={() => {
          leave()
          list.current?.showNewest()
        }}
        title={unread && String(unread.count)}
      />
    </View>
  )
}

/** The view of a whole room doesn't show comments, because they belong to their messages. */
const useShownHistory = (messages: History): History => {
  const { topic } = useChat()
  const isServiceTopic = SERVICE_TOPIC_IDS.includes(topic.id)
  return useMemo(
    () => (isServiceTopic ? messages.filter(({ isComment }) => !isComment) : messages),
    [messages, isServiceTopic],
  )
}

/**
 * The button "to the newest message" appears when the list is this many points away from its end.
 */
const AWAY = 100
const FILLING = { flex: 1 }
const EMPTY = { position: "absolute", width: "100%", pointerEvents: "none" } as const
