import { type RefObject, useMemo, useState } from "react"
import { useApi, useGetMessage, useLatest } from "@/data/hooks"
import { isInTeam } from "@/data/permissions"
import type { Message, Product } from "@/data/protocol"
import {
  DistributeType,
  distribute,
  errorAlert,
  errors,
  failureAlert,
  hapticTrigger,
  isPayPost,
  MessageState,
  MessageType,
  PaidVariant,
  PaymentRule,
  shouldUpdateObject,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { useChat } from "../ChatProvider"
import { type ComposerHandle, isAddTopicRestricted, useResendMessage } from "../composer"

/**
 * Knows which message is being answered, edited or has its menu open, and runs the actions on
 * messages. The actions keep their identity.
 */
export const useMessageMenuActions = (composer: RefObject<ComposerHandle | null>) => {
  const [state, setState] = useState<ActionState>(NOTHING)
  const latest = useLatest(useChat())
  const toggleReaction = useApi("toggleReaction")
  const toggleCommentPerMessage = useApi("toggleCommentPerMessage")
  const getMessageDeepLink = useApi("getMessageDeepLink")
  const addProduct = useApi("addProduct")
  const resendMessage = useResendMessage()

  const actions = useMemo(() => {
    const change = (changes: Partial<ActionState>) =>
      setState((known) => ({ ...known, ...changes }))
    const closeMenu = () => change({ pressedMessage: undefined, isEmojiVisible: false })

    return {
      closeMenu,

      /** What belonged to the topic that was shown before. An answer may go to another one. */
      leaveTopic: () => setState(({ replyMessage }) => ({ ...NOTHING, replyMessage })),

      /** Opens the menu of a message, or closes it. */
      onChangePressedMessage: ({ message }: { message?: Message } = {}) => {
        if (message) dismissKeyboard()
        change({ pressedMessage: message, isEmojiVisible: false })
      },

      /** Without a reaction, one is to be chosen. */
      onToggleEmoji: ({ message, reaction }: { message?: Message; reaction?: string } = {}) => {
        if (message && !reaction) {
          dismissKeyboard()
          change({ pressedMessage: message, isEmojiVisible: true })
          return hapticTrigger()
        }
        closeMenu()
        if (!message?.uuid || !message.topicId || !reaction) return
        const { roomId, topicId, uuid } = message
        toggleReaction({ roomId, topicId, uuid, content: reaction })
        hapticTrigger()
      },

      /** Without a message, the answer has ended. What was written stays. */
      onReply: ({ message, isHideKeyboard = true }: Reply = {}) => {
        change({ replyMessage: message, editMessage: undefined })
        if (!message && isHideKeyboard) return dismissKeyboard()
        if (message) hapticTrigger()
        composer.current?.focusKeyboard()
      },

      /** Without a message, the edit has ended. */
      onEditMessage: ({ message }: { message?: Message } = {}) => {
        const chat = latest.current
        if (message && isInTeam(chat) && openEditor(message, chat.topic.id)) return
        change({ editMessage: message, replyMessage: undefined })
        if (message) return
        dismissKeyboard()
        composer.current?.setInputValue("")
      },

      /** A product that never reached the service has to be created there first. */
      onPressResend: async (message: Message, product?: Product) => {
        if (message.originalId || !product) {
          return resendMessage(message, {
            isAddTopicRestricted: isAddTopicRestricted(latest.current),
          })
        }
        try {
          const { data } = await addProduct(describeProduct(product, message.roomId))
          await resendMessage(message, { content: { productId: data.id } })
        } catch (failure) {
          failureAlert(failure)
        }
      },

      onGetMessageDeepLink: async ({ message }: { message: Message }) => {
        try {
          // A stored link is shared right in the tap: some browsers open their sheet only then.
          const link = message.content?.deepLink || (await getMessageDeepLink({ message })).data
          await distribute(DistributeType.SHARE, { message: link })
        } catch (failure) {
          failureAlert(failure)
        }
      },

      onToggleComment: ({ id, uuid, roomId, commentsEnabled }: Message) => {
        if (uuid)
          toggleCommentPerMessage({ id, uuid, roomId, commentsEnabled }).catch(() =>
            errorAlert({ body: errors.somethingWentWrong() }),
          )
      },
    }
  }, [
    composer,
    latest,
    toggleReaction,
    toggleCommentPerMessage,
    getMessageDeepLink,
    addProduct,
    resendMessage,
  ])
  // A deleted message is not answered any more.
  const { data: replied } = useGetMessage({ id: state.replyMessage?.id }, hasOtherState)
  const isGone = replied?.state === MessageState.REMOVED
  return { ...state, ...actions, replyMessage: isGone ? undefined : state.replyMessage }
}

const hasOtherState = shouldUpdateObject<Message>(["state"])

type ActionState = {
  /** Its menu is open, or the choice of reactions where `isEmojiVisible`. */
  pressedMessage?: Message
  isEmojiVisible: boolean
  /** At most one of these two is there. */
  editMessage?: Message
  replyMessage?: Message
}

const NOTHING: ActionState = { isEmojiVisible: false }

type Reply = { message?: Message; isHideKeyboard?: boolean }

/** Paid posts and products have screens of their own to be edited in. */
const openEditor = (message: Message, topicId: string): boolean => {
  const { id: messageId, roomId, paymentRule, type, content } = message
  if (isPayPost(paymentRule)) {
    const variant =
      paymentRule === PaymentRule.PAID ? PaidVariant.MESSAGE : PaidVariant.SUBSCRIPTION
    Navigation.navigate("PaidPostMessage", { roomId, topicId, messageId, type: variant })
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

const describeProduct = (product: Product, roomId: string) => {
  const { id, name, description, quantity, price, currency, attachments } = product
  const { shippingDescription, shippingPrice } = product
  const shipping = { shippingDescription, shippingPrice }
  return { id, roomId, name, description, quantity, price, currency, attachments, ...shipping }
}
