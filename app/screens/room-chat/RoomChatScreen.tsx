import { useCallback, useEffect, useRef } from "react"
import { useApi, useFocusEffect, useRouteParameters, useSyncUsers } from "@/data/hooks"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { Screen } from "@/ui"
import { RoomChatBody } from "./RoomChatBody"
import { useShownTopic } from "./useShownTopic"

/** People read and write here, topic by topic. */
export const RoomChatScreen = () => {
  const { disableBackToRooms, dismissKeyboard, ...shown } = useRouteParameters("RoomChat")
  const { roomId, topicId, commentId, inactiveMode } = shown
  const isLeavingRoom = useRef(false)
  const isSettled = useShownTopic({ roomId, topicId, commentId, inactiveMode, isLeavingRoom })

  useSyncUsers({ roomId })
  useReadMarks(roomId, topicId)
  useLeavingNotice(isSettled)
  useDirectWayBack(disableBackToRooms)
  useHiddenKeyboard(dismissKeyboard)

  if (!isSettled || !topicId) return <Screen loading testID="room_chat_screen" />
  return (
    <Screen testID="room_chat_screen">
      <RoomChatBody key={roomId} {...shown} topicId={topicId} isLeavingRoom={isLeavingRoom} />
    </Screen>
  )
}

/** Whoever leaves a topic has read it. Where none was chosen yet, nothing was seen. */
const useReadMarks = (roomId: string, topicId?: string): void => {
  const readAllTopicMessages = useApi("readAllTopicMessages")
  useEffect(() => {
    if (!roomId || !topicId) return
    return () => void readAllTopicMessages({ roomId, topicId })
  }, [readAllTopicMessages, roomId, topicId])
}

/** Tells the service when the viewer reads no topic any more. */
const useLeavingNotice = (isSettled: boolean): void => {
  const removeTopicsEvents = useApi("removeTopicsEvents")
  useEffect(() => (isSettled ? removeTopicsEvents : undefined), [isSettled, removeTopicsEvents])
}

const useDirectWayBack = (isDisabled = false): void => {
  useEffect(() => {
    if (!isDisabled) Navigation.skipRoutesInTheMiddle()
  }, [isDisabled])
}

/** The keyboard belongs to the composer, and goes with it. */
const useHiddenKeyboard = (isHiddenAtFirst = false): void => {
  useEffect(() => {
    if (isHiddenAtFirst) dismissKeyboard()
  }, [isHiddenAtFirst])
  useFocusEffect(useCallback(() => dismissKeyboard, []))
}
