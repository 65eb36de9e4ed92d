/*
 * Turns the route parameters into messages, preselected topics and rooms for `ForwardMessage`, and
 * leaves the screen when the messages can't be found. While at least one of them is left, the
 * screen stays open with the remaining ones.
 */
import { useCallback, useMemo, useRef } from "react"
import { useGetMessagesByIds, useGetRooms, useGetTopicsByIds } from "@/data/hooks"
import { common, errorAlert } from "@/foundation"
import {
  Navigation,
  useCloseScreen,
  useFocusEffect,
  useRouteParameters,
} from "@/platform/navigation"
import { ForwardMessage } from "./ForwardMessage"

/** Forwards messages to other topics, or moves them within their room. */
export const RoomForwardMessageScreen = () => {
  const {
    messageId: ids,
    allowedRooms,
    isMoveToTopic,
    defaultMessage,
    selectedTopicIds,
  } = useRouteParameters("RoomForwardMessage")

  const { data: messages = [] } = useGetMessagesByIds({ ids })
  const { data: selectedTopics } = useGetTopicsByIds({ ids: selectedTopicIds })
  const { data: rooms = [] } = useGetRooms({})
  const offeredRooms = useMemo(
    () => (allowedRooms ? rooms.filter(({ id }) => allowedRooms.includes(id)) : rooms),
    [rooms, allowedRooms],
  )

  const isFound = messages.length > 0
  // Keeps the value of the first render, since `useRef` ignores its argument later. It separates
  // messages that have disappeared, which close the screen with an alert, from a screen that
  // opened without any, which goes to "General" silently.
  const wasFound = useRef(isFound)
  const close = useCloseScreen()
  useFocusEffect(
    useCallback(() => {
      if (isFound) return undefined
      if (!wasFound.current) return void Navigation.navigate("General")
      // Somebody has deleted it while the viewer was choosing the topics.
      close()
      errorAlert({ body: common.deletedMessage() })
      return undefined
    }, [isFound, close]),
  )
  if (!isFound) return null
  return (
    <ForwardMessage
      messages={messages}
      isMoveToTopic={isMoveToTopic}
      defaultMessage={defaultMessage}
      selectedTopics={selectedTopics}
      rooms={offeredRooms}
    />
  )
}
