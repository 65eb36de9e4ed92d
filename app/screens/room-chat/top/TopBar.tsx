/*
 * Stacks a sliding banner, a header, the strip of topics with the room carousel, the subscription
 * offer and the pinned message. `TopBar` reads the room, topic and mode from `useChat`, and takes
 * the selection count, banner message and callbacks as props. Comments mode swaps the header,
 * strip and subscription for `CommentsHeader`. `hasStrip` decides whether the tips button sits in
 * the strip or floats. `useBannerType` merges screen messages and connection changes into one
 * banner type.
 */
import { memo, useCallback, useEffect, useState } from "react"
import { View } from "react-native"
import { canDonate, isInTeam } from "@/data/permissions"
import { PaymentRule } from "@/foundation"
import { AfterPaint } from "@/platform/animations"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { isConnected, onConnectionChange } from "@/platform/network"
import { AnimatedView, Button, type StyleBlocks, TipMessage, TypeTipMessage, useStyles } from "@/ui"
import { useChat } from "../ChatProvider"
import { CounterMultiSelect } from "./CounterMultiSelect"
import { RoomCarousel } from "./carousel/RoomCarousel"
import { CommentsHeader } from "./header/CommentsHeader"
import { Header } from "./header/Header"
import { PinnedMessage } from "./pinned/PinnedMessage"
import { TipsButton } from "./TipsButton"
import { texts } from "./texts"
import { EmptyStrip, Topics } from "./topics/Topics"
import type { TopBarProps } from "./types"

/** The header, the topics and everything else above the messages of a room. */
export const TopBar = memo((props: TopBarProps) => {
  const { tipMessage, messagesUuidsWithComments, counterMultiSelect } = props
  const chat = useChat()
  const { room, topic, inactiveMode, isCommentsMode, isSearching } = chat
  const [styles] = useStyles([blocks])
  const [isCarouselVisible, setIsCarouselVisible] = useState(false)
  // The updater form reads the current value, so the callback needs no dependencies and stays the
  // same function between renders. The header and the carousel share it, both to open and to close
  // the list.
  const toggleRoomsVisibility = useCallback(() => {
    dismissKeyboard()
    setIsCarouselVisible((isVisible) => !isVisible)
  }, [])
  const tipType = useBannerType(tipMessage)
  const uuid = topic.pinnedMessage ?? ""
  // Inactive mode, search and comments mode each remove the strip. During a search, for example,
  // this is false, so the tips button floats and the selection counter takes its own place in the
  // layout instead of covering the strip.
  const hasStrip = !inactiveMode && !isSearching && !isCommentsMode
  const tipsButton = canDonate(chat) && (
    <TipsButton isFloating={!hasStrip} openPaymentDonate={props.openPaymentDonate} />
  )
  // The banner also shows for a message that has an icon name but no type.
  return (
    <View style={styles.container}>
      <TipMessage
        isSlideDown
        type={tipType}
        message={tipMessage?.message}
        iconName={tipMessage?.iconName}
        isVisible={Boolean(tipType || tipMessage?.iconName)}
        style={blocks.banner}
      />
      {isCommentsMode ? (
        <CommentsHeader
          uuid={uuid}
          roomId={room.id}
          topicId={topic.id}
          muted={Boolean(topic.muted)}
          shouldRefetchCommentsCounter={messagesUuidsWithComments.includes(uuid)}
        />
      ) : (
        <>
          <Header
            isLeavingRoom={props.isLeavingRoom}
            openPaymentDonate={props.openPaymentDonate}
            toggleRoomsVisibility={toggleRoomsVisibility}
          />
          <View>
            <AfterPaint placeholder={hasStrip && <EmptyStrip />}>
              {hasStrip && (
                <>
                  <RoomCarousel
                    roomId={room.id}
                    isVisible={isCarouselVisible}
                    toggle={toggleRoomsVisibility}
                  />
                  <View inert={counterMultiSelect > 0} style={blocks.strip}>
                    <View style={blocks.topics}>
                      <Topics testID="room_chat_topics" />
                    </View>
                    {tipsButton}
                  </View>
                </>
              )}
            </AfterPaint>
            {counterMultiSelect > 0 && (
              <CounterMultiSelect
                length={counterMultiSelect}
                onHide={props.onHideMultiSelect}
                style={hasStrip && blocks.overStrip}
              />
            )}
          </View>
          <Subscription />
        </>
      )}
      <PinnedMessage backToTopic={props.backToTopic} />
      {!hasStrip && tipsButton}
    </View>
  )
})

/**
 * The type of the banner: the latest message of the screen or the latest change of the connection,
 * whichever came last.
 */
const useBannerType = (tipMessage: TopBarProps["tipMessage"]): TypeTipMessage | undefined => {
  const [type, setType] = useState(tipMessage?.type)
  // Runs on mount too, so a connection lost earlier is noticed. A message sets the type, even to
  // undefined if it has none. Once the message is gone, the type falls back to the connection:
  // `Network` when offline, otherwise nothing.
  useEffect(() => {
    const { type } = tipMessage ?? (isConnected() ? {} : { type: TypeTipMessage.Network })
    setType(type)
  }, [tipMessage])
  // A change of the connection overwrites the type of a message still on view. Coming back online
  // therefore clears a warning, which stays cleared until `tipMessage` changes. `remove` ends the
  // subscription on unmount.
  useEffect(() => {
    const follow = (isOnline: boolean) => setType(isOnline ? undefined : TypeTipMessage.Network)
    return onConnectionChange(follow).remove
  }, [])
  return type
}

/** Offers the subscription to members who need one to read the room. */
const Subscription = () => {
  const chat = useChat()
  const { room, topic, viewer } = chat
  const needsSubscription =
    room.paymentRule === PaymentRule.SUBSCRIPTION &&
    !room.subscribers.includes(viewer.id) &&
    !isInTeam(chat)
  // Without a plan the warning appears and the button stays, but disabled. A peeked room hides the
  // button and keeps the warning.
  const hasPlan = room.hasActiveSubscriptionPlan
  return (
    <>
      <TipMessage
        type={TypeTipMessage.Warning}
        message={texts.subscriptionDescriptionDisabled()}
        isVisible={needsSubscription && !hasPlan}
      />
      {needsSubscription && !room.isPeeked && (
        <AnimatedView animation="fadeInDown" duration={400} style={blocks.subscribe}>
          <Button
            color="primary"
            title={texts.subscribeTo()}
            disabled={!hasPlan}
            onPress={() =>
              Navigation.navigate("SubscriptionOptions", { roomId: room.id, topicId: topic.id })
            }
          />
        </AnimatedView>
      )}
    </>
  )
}

/**
 * `banner` hangs from the bottom edge of the bar through `top: "100%"`. `overStrip` takes the
 * counter out of the flow, so the inert strip keeps its height beneath it and nothing below moves
 * when a selection starts.
 */
const blocks = {
  /** Keeps the top bar above the messages, so that the banner slides out from behind it. */
  container: { zIndex: 1 },
  banner: { position: "absolute", top: "100%", right: 0, left: 0, zIndex: -1 },
  strip: { flexDirection: "row" },
  topics: { flex: 1, minWidth: 0 },
  overStrip: { position: "absolute", right: 0, bottom: 1, left: 0, zIndex: 2 },
  subscribe: { zIndex: -1, paddingVertical: 6, paddingHorizontal: 12, backgroundColor: "#fff" },
} satisfies StyleBlocks
