import { type RefObject, startTransition, useMemo, useState, useSyncExternalStore } from "react"
import { useApi } from "@/data/hooks"
import { isInTeam } from "@/data/permissions"
import type { Message } from "@/data/protocol"
import {
  DistributeType,
  distribute,
  errorAlert,
  errors,
  failureAlert,
  hapticTrigger,
  isDynamicLinkDomain,
  isPayPost,
  MessageType,
  PaidVariant,
  PaymentRule,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import {
  type ComposerHandle,
  type Composition,
  isAddTopicRestricted,
  useResendMessage,
} from "../composer"

/**
 * Stores which message has its menu open. Returns the actions on messages, which keep their
 * identity, and the id of the message that is being replied to or edited.
 */
export const useActiveMessage = (
  composition: Composition,
  composer: RefObject<ComposerHandle | null>,
) => {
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
    /** There is no composer during a search, so this opens the topic of the found message. */
    const openComposer = ({ topicId, uuid }: Message) => {
      if (latest.current.isSearching && topicId)
        Navigation.setParams({ ...NO_SEARCH, topicId, messageUuid: uuid! })
      else composer.current?.focusKeyboard()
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

      onReply: ({ message }: { message: Message }) => {
        composition.reply(message)
        hapticTrigger()
        openComposer(message)
      },

      onEditMessage: ({ message }: { message: Message }) => {
        const { topic, isSearching } = latest.current
        if (isInTeam(latest.current) && openEditor(message, topic.id)) return
        composition.edit(message, (isSearching && message.topicId) || topic.id)
        openComposer(message)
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
        return toggleCommentPerMessage({ id, uuid, roomId, commentsEnabled }).catch(fail)
      },
    }
  }, [
    composition,
    composer,
    latest,
    toggleReaction,
    toggleCommentPerMessage,
    getMessageDeepLink,
    resendMessage,
  ])
  const activeId = useSyncExternalStore(composition.follow, () => {
    const { edited, quoted } = composition.getContents()
    return (edited ?? quoted)?.id
  })
  return useMemo(() => ({ ...state, ...actions, activeId }), [state, actions, activeId])
}

type ActionState = {
  /** The message whose menu is open, or its reaction picker if `isEmojiVisible` is set. */
  pressedMessage?: Message
  isEmojiVisible: boolean
}

const NOTHING: ActionState = { isEmojiVisible: false }
const NO_SEARCH = { isSearching: false, fullSearchValue: "" }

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
