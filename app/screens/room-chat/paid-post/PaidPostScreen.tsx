import { useCallback, useLayoutEffect, useRef, useState } from "react"
import { flushSync } from "react-dom"
import { Pressable, ScrollView, StyleSheet, View } from "react-native"
import { hasNewDetails, useGetMessage, useGetRoom, useGetTopic, useGetViewer } from "@/data/hooks"
import { canSell, isInTeam } from "@/data/permissions"
import type { Message } from "@/data/protocol"
import {
  type Currency,
  common,
  getDefaultCurrency,
  PaidVariant,
  PaymentRule,
  PaymentType,
  SUPPORTED_CURRENCIES,
} from "@/foundation"
import {
  Navigation,
  useCloseScreen,
  useRouteParameters,
  useScreenFocus,
} from "@/platform/navigation"
import { useAskBeforeLeaving } from "@/platform/updates"
import { type AmountEntry, PaymentPriceList } from "@/screens/payment"
import { Screen, type StyleBlocks, TitleHeader, useAccess, useStyles } from "@/ui"
import { useLastKnown } from "@/ui/hooks"
import { ChatProvider, useChat } from "../ChatProvider"
import {
  BottomBar,
  type ComposerHandle,
  type Composition,
  isBegun,
  useComposition,
  useContents,
} from "../composer"
import { texts } from "./texts"

/** Writes or edits a post that users have to pay for, either separately or by a subscription. */
export const PaidPostScreen = () => {
  const { roomId, topicId, messageId } = useRouteParameters("PaidPostMessage")
  const room = useLastKnown(useGetRoom({ id: roomId }, hasNewDetails).data)
  const topic = useLastKnown(useGetTopic({ id: topicId }).data)
  const viewer = useLastKnown(useGetViewer().data)
  const post = useLastKnown(useGetMessage({ id: messageId }).data)
  const isLoaded = room && topic && viewer && (post || !messageId)
  return (
    <Screen testID="paid_post_screen">
      {isLoaded && (
        <ChatProvider room={room} topic={topic} viewer={viewer}>
          <PaidPost post={post} />
        </ChatProvider>
      )}
    </Screen>
  )
}

const PaidPost = ({ post }: { post?: Message }) => {
  const [styles] = useStyles([blocks])
  const { type, onSend, onNewTopic, ...place } = useRouteParameters("PaidPostMessage")
  const chat = useChat()
  const isAllowed = useAccess(isInTeam(chat) || canSell(chat))

  const isSold = type === PaidVariant.MESSAGE
  const paymentRule = isSold ? PaymentRule.PAID : PaymentRule.SUBSCRIPTION
  const composition = useComposition({ roomId: place.roomId, paymentRule }, place.topicId)
  const contents = useContents(composition)
  // biome-ignore lint/correctness/useExhaustiveDependencies: not when the post changes
  useLayoutEffect(() => {
    if (post) composition.edit(post, place.topicId)
  }, [composition, post?.id, place.topicId])
  const price = usePostPrice(composition)
  const isTypingPrice = !price.showPaymentButton
  const priceEntry = useRef<AmountEntry>(null)
  const [isSent, setSent] = useState(false)
  const composer = useRef<ComposerHandle>(null)
  const hasContent = contents.text !== "" || contents.attachments.length > 0 || isBegun(contents)
  useAskBeforeLeaving(
    hasContent && !isSent,
    isSold ? texts.cancelPaidPost() : texts.cancelSubscriptionPost(),
    useCallback(() => composition.discard(), [composition]),
  )
  const closeScreen = useCloseScreen()
  const { isFocused } = useScreenFocus()
  /** Resolves with a function that tells whether the user still waits in the chat. */
  const closing = useRef<Promise<() => boolean>>(undefined)
  /** The topic that the text has named. */
  const namedTopicId = useRef<string>(undefined)
  const close = async () => {
    const isHere = isFocused()
    await closeScreen()
    const topicId = namedTopicId.current
    if (isHere && topicId) await Navigation.setParams({ topicId, messageUuid: undefined })
    onSend?.()
    return isHere ? Navigation.rememberPlace() : () => false
  }
  /** If the service refuses an edit, users can continue it, unless they do something else now. */
  const continueEdit = async () => {
    const isStillHere = await closing.current
    if (isStillHere?.()) Navigation.navigate("PaidPostMessage", { ...place, type })
  }
  if (!isAllowed) return null
  return (
    <>
      <TitleHeader title={isSold ? common.paidPost() : common.postForSubscribers()} />
      {isSold && (
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.price}>
          <PaymentPriceList
            {...price}
            isSlideDownTipMessage
            type={PaymentType.PayPerPost}
            title={texts.viewingCost()}
            entry={priceEntry}
          />
        </ScrollView>
      )}
      <View style={styles.rest}>
        {/* A second press on the send button must not send an edited post without its text. */}
        <View inert={isSent || isTypingPrice} style={styles.composer}>
          <BottomBar
            ref={composer}
            isFullHeight
            hideVoiceRecord
            composition={composition}
            onRefusedEdit={continueEdit}
            onCancelEdit={Navigation.back}
            onNewTopic={onNewTopic}
            onOpenTopic={(topicId) => {
              namedTopicId.current = topicId
            }}
            onSend={() => {
              setSent(true)
              closing.current = close()
            }}
          />
        </View>
        {/* Otherwise the post could be sent with another price than the one in the field. */}
        {isTypingPrice && (
          <Pressable
            aria-hidden
            tabIndex={-1}
            onPress={() => {
              // Without the new price, the field can't take the focus yet.
              flushSync(() => priceEntry.current?.confirm())
              composer.current?.focusKeyboard()
            }}
            style={styles.cover}
          />
        )}
      </View>
    </>
  )
}

/** The price is a part of what the user writes, so each draft keeps its own. */
const usePostPrice = (composition: Composition) => {
  const { viewCost, currency } = useContents(composition)
  const [isTyping, setTyping] = useState(false)
  const changeAmount = (amount: string) => composition.change({ viewCost: Number(amount) })
  return {
    donate: String(viewCost),
    currency:
      SUPPORTED_CURRENCIES.find((supported) => supported === currency) ?? getDefaultCurrency(),
    showPaymentButton: !isTyping,
    onChangeDonate: changeAmount,
    onChangeCurrency: (chosen: Currency) => composition.change({ currency: chosen }),
    togglePaymentButton: (amount?: string) => {
      if (amount) changeAmount(amount)
      setTyping(!isTyping)
    },
  }
}

const blocks = {
  // Scrolls on small screens with large text, so that there is always room for writing.
  price: { flexGrow: 0, flexShrink: 1, backgroundColor: "$neutralLightestColor" },
  rest: { flex: 1, minHeight: 140 },
  composer: { flex: 1, minHeight: 0 },
  cover: { ...StyleSheet.absoluteFill },
} satisfies StyleBlocks
