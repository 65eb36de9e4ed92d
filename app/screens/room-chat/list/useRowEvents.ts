/*
 * Turns presses on a row into navigation, scrolling or calls to the actions of the screen. The
 * handlers are created together and read the current props and chat from one shared ref when an
 * event fires, not when the row was drawn. They come in groups, so that the caller can leave out
 * those the viewer may not use. The functions at the end open a message in its topic and do
 * nothing if the ids they need are missing.
 */
import { useMemo } from "react"
import type { VerticalListItemProps } from "@/chat-views"
import { useApi } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import {
  checkAndOpenLink,
  failureAlert,
  isTopicNamed,
  OpenAppType,
  openApp,
  SERVICE_TOPIC_IDS,
  TextType,
  TopicsType,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import { openComments } from "./openComments"
import type { MessagesProps } from "./types"

type Events = Required<Pick<VerticalListItemProps, EventName>>
/**
 * Picks the props whose names begin with `on`, so `satisfies` rejects a handler that the row
 * doesn't know.
 */
type EventName = Extract<keyof VerticalListItemProps, `on${string}`>

/**
 * The event handlers of the rows. They keep their identity, so that they never cause a row to be
 * redrawn.
 *
 * @param showMessage scrolls to a message of the history
 */
export const useRowEvents = (props: MessagesProps, showMessage: (uuid: string) => void) => {
  // Read `latest.current` inside a handler, never while building the handlers: `useMemo` would
  // keep the values of that moment.
  const latest = useLatest({ ...props, ...useChat(), showMessage })
  const getTopicsByRoom = useApi("getTopicsByRoom")
  const getVisibleMessage = useApi("getVisibleMessage")

  return useMemo(() => {
    const always = {
      // While several messages are being selected, a press on a quote also toggles the message
      // that contains it. Otherwise, a press outside a quote only has an effect in a service
      // topic.
      onPressItem: ({ isReply, message }) => {
        const { topic, selection, showMessage } = latest.current
        if (selection.isMultiSelectEnabled) selection.handleChange(message.id)
        else if (!isReply) {
          if (SERVICE_TOPIC_IDS.includes(topic.id)) openInTopic(message)
        } else {
          // Without a visible original, `quoted?.topicId` is undefined and differs from the topic,
          // so `openWithMessage` gets undefined and returns. An original in this topic is scrolled
          // to; one from another topic opens on a screen of its own.
          const quoted = getVisibleMessage(message)
          if (quoted?.topicId !== topic.id) openWithMessage(quoted)
          else if (quoted.uuid) showMessage(quoted.uuid)
        }
      },
      onPressWord: ({ word, type }) => {
        const { room, topic } = latest.current
        if (type === TextType.HASH) {
          // The topic is looked up among the active ones of this room, without the first character
          // of the word: "#news" looks for "news". Nothing happens if no topic matches or the
          // viewer is already in it.
          const [topics] = getTopicsByRoom({ roomId: room.id, type: TopicsType.ACTIVE })
          const named = topics?.snapshot().find(({ name }) => isTopicNamed(name, word.slice(1)))
          if (named && named.id !== topic.id)
            Navigation.navigate("RoomChat", { roomId: room.id, topicId: named.id })
        }
        if (type === TextType.URL) checkAndOpenLink(word).catch(failureAlert)
        if (type === TextType.EMAIL)
          openApp(OpenAppType.EMAIL, { recipients: [word] }).catch(failureAlert)
        if (type === TextType.PHONE)
          openApp(OpenAppType.TEL, { recipients: [word] }).catch(failureAlert)
      },
      onPressAvatar: ({ message }) => {
        Navigation.navigate("MemberProfile", { id: message.creatorId })
      },
      onPressComments: (event) => openComments(latest.current.room.id, event),
      onPressReaction: (event) => latest.current.actions.onToggleEmoji(event),
      onPressResend: (message) => latest.current.actions.onPressResend(message),
      onShowTipMessage: (banner) => latest.current.onShowTipMessage(banner),
      onPressPayment: (event) => latest.current.payment.open(event),
      onPressBuyProduct: (message) => latest.current.payment.buy(message),
    } satisfies Partial<Events>

    const actions = {
      onReply: (event) => latest.current.actions.onReply(event),
      onLongPressItem: (event) => latest.current.actions.onChangePressedMessage(event),
    } satisfies Partial<Events>

    /** Open the lists of people who have read a message or reacted to it. */
    const details = {
      onPressViewsCounter: ({ message: { uuid } }) => {
        const { room, topic } = latest.current
        // A message that has just been written has no uuid yet, and the next screen needs one to
        // find it.
        if (!uuid) return
        dismissKeyboard()
        const parameters = { roomId: room.id, topicId: topic.id, messageUUID: uuid }
        Navigation.navigate("RoomMessageViews", parameters)
      },
      onLongPressReaction: ({ message: { uuid } }) => {
        if (!uuid) return
        dismissKeyboard()
        const parameters = { roomId: latest.current.room.id, messageUUID: uuid }
        Navigation.navigate("RoomMessageReactions", parameters)
      },
    } satisfies Partial<Events>

    // `always` goes to every viewer; the caller adds the other two groups depending on the rights.
    return { always, actions, details }
  }, [latest, getTopicsByRoom, getVisibleMessage])
}

/** Switches from the view of the whole room, or from the search, to the topic of the message. */
const openInTopic = ({ id, roomId, topicId, uuid, isComment }: Message) => {
  if (!topicId) return
  // The uuid can be null, but the route expects undefined for a missing one.
  const messageUuid = uuid ?? undefined
  if (isComment) {
    // Going back from the comments leads to the chat, so they need a screen of their own.
    const place = { roomId, topicId, messageUuid, commentId: id, backToTopic: true }
    Navigation.navigate("RoomChatWithMessage", { ...place, disableBackToRooms: true }, "Comments")
    return
  }
  // The chat may be open with a search already, so the parameters end it explicitly.
  const closeSearch = { isSearching: false, fullSearchValue: "" }
  Navigation.navigate("RoomChat", { roomId, topicId, messageUuid, ...closeSearch })
}

/**
 * The default value covers a quote whose original wasn't found.
 */
const openWithMessage = ({ roomId, topicId, uuid }: Partial<Message> = {}) => {
  if (!roomId || !topicId || !uuid) return
  Navigation.navigate("RoomChatWithMessage", { roomId, topicId, messageUuid: uuid })
}
