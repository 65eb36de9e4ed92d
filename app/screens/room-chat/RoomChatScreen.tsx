import { useCallback, useEffect, useRef } from "react"
import { useApi, useSyncUsers } from "@/data/hooks"
import { DEFAULT_TOPIC_ID } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import {
  Navigation,
  useFocusEffect,
  useRouteParameters,
  useScreenFocus,
} from "@/platform/navigation"
import { Header, Loader, Screen, WaitingForNetwork } from "@/ui"
import { RoomChatBody } from "./RoomChatBody"
import { useShownTopic } from "./useShownTopic"

/** The screen on which people read and write the messages of a room, one topic at a time. */
export const RoomChatScreen = () => {
  const {
    disableBackToRooms,
    dismissKeyboard: isKeyboardHidden,
    ...shown
  } = useRouteParameters("RoomChat")
  const { roomId, topicId, commentId, inactiveMode } = shown
  const isLeavingRoom = useRef(false)
  const place = { roomId, topicId, commentId, inactiveMode, isLeavingRoom }
  const { isSettled, isUnreachable } = useShownTopic(place)

  useSyncUsers({ roomId })
  useLeavingNotice(isSettled)
  useDirectWayBack(disableBackToRooms)
  useHiddenKeyboard(isKeyboardHidden)

  // The search finds messages of all topics. When it ends, the chat shows the same topic as before.
  const shownTopicId = shown.isSearching ? DEFAULT_TOPIC_ID : topicId
  if (isUnreachable || !isSettled || !shownTopicId)
    return (
      <Screen testID="room_chat_screen">
        <Header backType="ARROW" centerComponent={isUnreachable && <WaitingForNetwork />} />
        <Loader />
      </Screen>
    )
  return (
    <Screen testID="room_chat_screen">
      <RoomChatBody key={roomId} {...shown} topicId={shownTopicId} isLeavingRoom={isLeavingRoom} />
    </Screen>
  )
}

/** Tells the service when the viewer stops reading, so that it no longer sends a topic's events. */
const useLeavingNotice = (isSettled: boolean): void => {
  const removeTopicsEvents = useApi("removeTopicsEvents")
  useEffect(() => (isSettled ? removeTopicsEvents : undefined), [isSettled, removeTopicsEvents])
}

/**
 * Makes "back" lead to the first screen instead of the chats that were open before. A chat that is
 * mounted again below another screen, for instance in a new language, must stay open itself.
 */
const useDirectWayBack = (isDisabled = false): void => {
  const { isFocused } = useScreenFocus()
  useEffect(() => {
    if (!isDisabled && isFocused()) Navigation.skipRoutesInTheMiddle()
  }, [isDisabled, isFocused])
}

/** Hides the keyboard when the screen loses the focus, because the composer is gone then. */
const useHiddenKeyboard = (isHiddenAtFirst = false): void => {
  useEffect(() => {
    if (isHiddenAtFirst) dismissKeyboard()
  }, [isHiddenAtFirst])
  useFocusEffect(useCallback(() => dismissKeyboard, []))
}
