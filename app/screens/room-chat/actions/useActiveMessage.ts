import { type RefObject, startTransition, useMemo, useState } from "react"
import { useApi, useGetMessage } from "@/data/hooks"
import { isInTeam } from "@/data/permissions"
import type { Message } from "@/data/protocol"
import { Api, findCurrent } from "@/data/services"
import {
  DistributeType,
  distribute,
  errorAlert,
  errors,
  failureAlert,
  hapticTrigger,
  isDynamicLinkDomain,
  isPayPost,
  MessageState,
  MessageType,
  PaidVariant,
  PaymentRule,
  shouldUpdateObject,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import { type ComposerHandle, isAddTopicRestricted, useResendMessage } from "../composer"

/**
 * Stores which message is being replied to or edited, and which one has its menu open. Returns the
 * actions on messages, which keep their identity.
 */
export const useActiveMessage = (composer: RefObject<ComposerHandle | null>) => {
  const [state, setState] = useState<ActionState>(NOTHING)
  const chat = useChat()
  const latest = useLatest(chat)
  const toggleReaction = useApi("toggleReaction")
  const toggleCommentPerMessage = useApi("toggleCommentPerMessage")
  const getMessageDeepLink = useApi("getMessageDeepLink")
  const resendMessage = useResendMessage()

  const actions = useMemo(() => {
    const change = (changes: Partial<ActionState>) =>
      setState((known) => ({ ...known, ...changes }))
    const closeMenu = () => change({ pressedMessage: undefined, isEmojiVisible: false })
    /**
     * Starts a reply or an edit in the open topic. There is no composer while the viewer searches, so
     * this opens the topic of the message.
     */
    const begin = (begun: Pick<ActionState, "replyMessage" | "editMessage">) => {
      const { topic, isSearching } = latest.current
      const { topicId, uuid: messageUuid } = begun.replyMessage ?? begun.editMessage ?? {}
      const isElsewhere = isSearching && topicId
      change({ ...NOTHING_BEGUN, ...begun, topicId: isElsewhere ? topicId : topic.id })
      if (isElsewhere) Navigation.setParams({ ...NO_SEARCH, topicId, messageUuid: messageUuid! })
    }

    return {
      closeMenu,

      /** Opens the menu of a message. Without a message, closes it. */
      onChangePressedMessage: ({ message }: { message?: Message } = {}) => {
        if (message) dismissKeyboard()
        change({ pressedMessage: message, isEmojiVisible: false })
      },

      /** Adds or removes a reaction. Without a reaction, opens the reaction picker. */
      onToggleEmoji: ({ message, reaction }: { message?: Message; reaction?: string } = {}) => {
        if (message && !reaction) {
          dismissKeyboard()
          // The picker takes long to render. As a transition, it does not block other taps.
          startTransition(() => change({ pressedMessage: message, isEmojiVisible: true }))
          return hapticTrigger()
        }
        closeMenu()
        if (!message || !reaction) return
        const { roomId, topicId, uuid } = message
        // The service has not confirmed the message yet.
        if (!uuid || !topicId) return errorAlert({ body: errors.somethingWentWrong() })
        toggleReaction({ roomId, topicId, uuid, content: reaction })
        hapticTrigger()
      },

      /** Starts a reply. Without a message, ends it and keeps the text in the composer. */
      onReply: ({ message, isHideKeyboard = true, isRestored }: Reply = {}) => {
        begin({ replyMessage: message })
        if (isRestored) return
        if (!message && isHideKeyboard) return dismissKeyboard()
        if (message) hapticTrigger()
        composer.current?.focusKeyboard()
      },

      /** Starts editing. Without a message, ends it. */
      onEditMessage: ({ message }: { message?: Message } = {}) => {
        const chat = latest.current
        if (message && isInTeam(chat) && openEditor(message, chat.topic.id)) return
        begin({ editMessage: message })
        if (message) return
        dismissKeyboard()
        composer.current?.setInputValue("")
      },

      /** Sends a failed message again. If it offers a product, that is already in the shop. */
      onPressResend: (message: Message) =>
        resendMessage(message, isAddTopicRestricted(latest.current)),

      onGetMessageDeepLink: async ({ message }: { message: Message }) => {
        try {
          // Don't await anything if the link is stored: some browsers only open the share sheet
          // directly in the click handler.
          const stored = message.content?.deepLink
          // The sender of the message could have set another one.
          const link = isDynamicLinkDomain(stored)
            ? stored
            : (await getMessageDeepLink({ message })).data
          await distribute(DistributeType.SHARE, { message: link })
        } catch (failure) {
          failureAlert(failure)
        }
      },

      onToggleComment: ({ id, uuid, roomId, commentsEnabled }: Message) => {
        const fail = () => errorAlert({ body: errors.somethingWentWrong() })
        if (!uuid) return fail()
        toggleCommentPerMessage({ id, uuid, roomId, commentsEnabled }).catch(fail)
      },
    }
  }, [composer, latest, toggleReaction, toggleCommentPerMessage, getMessageDeepLink, resendMessage])
  // A reply or an edit only appears in the topic in which the user began it. Both end if the message is
  // deleted. If it is moved to another topic, the reply ends, but the edit goes on.
  const isHere = state.topicId === chat.topic.id
  const replyMessage = useUnlessGone(isHere ? state.replyMessage : undefined)
  const editMessage = useUnlessGone(isHere ? state.editMessage : undefined, { mayMove: true })
  return useMemo(
    () => ({ ...state, ...actions, replyMessage, editMessage }),
    [state, actions, replyMessage, editMessage],
  )
}

const useUnlessGone = (
  message: Message | undefined,
  { mayMove = false } = {},
): Message | undefined => {
  const { data: stored } = useGetMessage({ id: message?.id }, hasOtherState)
  const state = stored?.state
  if (mayMove && state === MessageState.MOVED)
    return findCurrent(Api.getInstance(), stored!) && message
  return state === MessageState.REMOVED || state === MessageState.MOVED ? undefined : message
}

const hasOtherState = shouldUpdateObject<Message>(["state"])

type ActionState = {
  /** The message whose menu is open, or its reaction picker if `isEmojiVisible` is set. */
  pressedMessage?: Message
  isEmojiVisible: boolean
  /** The topic in which the viewer has begun the edit or the reply. */
  topicId?: string
  /** At most one of these two is set. */
  editMessage?: Message
  replyMessage?: Message
}

const NOTHING: ActionState = { isEmojiVisible: false }
const NOTHING_BEGUN = { editMessage: undefined, replyMessage: undefined }
const NO_SEARCH = { isSearching: false, fullSearchValue: "" }

type Reply = { message?: Message; isHideKeyboard?: boolean; isRestored?: boolean }

/** Paid posts and products are edited on their own screens. Returns false for other messages. */
const openEditor = (message: Message, topicId: string): boolean => {
  const { id: messageId, roomId, paymentRule, type, content } = message
  if (isPayPost(paymentRule)) {
    const variant =
      paymentRule === PaymentRule.PAID ? PaidVariant.MESSAGE : PaidVariant.SUBSCRIPTION
    Navigation.navigate("PaidPostMessage", {
      roomId,
      topicId: message.topicId ?? topicId,
      messageId,
      type: variant,
    })
    return true
  }
  if (type !== MessageType.SHOP_PRODUCT) return false
  Navigation.navigate("Product", {
    roomId,
    topicId: message.topicId ?? topicId,
    productId: content?.productId,
  })
  return true
}
