/*
 * Fills a room list row from one message and from the room, topic and author that its ids refer
 * to. These three are looked up separately and may be absent, so the row has fallbacks, such as an
 * empty room name and the group type. The text comes from chooseText, which picks one that
 * contains the searched text if there is any.
 */
import { memo } from "react"
import { useGetRoom, useGetTopic, useGetUser } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { getTopicDisplayName, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { RoomsList } from "@/ui"
import { chooseText } from "./chooseText"

/** A message with its room, topic and author. Pressing it opens the room at the message. */
export const FoundMessage = memo(({ message, searchValue }: FoundMessageProps) => {
  const { roomId, topicId, uuid, creatorId, type, state, created } = message
  const room = useGetRoom({ id: roomId }, false).data
  const topic = useGetTopic({ id: topicId }, false).data
  const author = useGetUser({ id: creatorId }, false).data
  // Null ids become undefined here, and the searched text goes along to the room.
  const open = () =>
    Navigation.navigate("RoomChat", {
      roomId,
      topicId: topicId ?? undefined,
      messageUuid: uuid ?? undefined,
      fullSearchValue: searchValue,
    })
  return (
    <RoomsList.VerticalListItem
      id={roomId}
      name={room?.name ?? ""}
      image={room?.image}
      type={room?.type ?? RoomType.GROUP}
      muted={room?.muted}
      messageContent={chooseText(message.content, searchValue)}
      messageType={type}
      messageState={state}
      messageTopicName={getTopicDisplayName(topic?.name)}
      messageCreatorName={author?.visibleAs}
      messageDate={created.toISOString()}
      searchValue={searchValue}
      isSwipeableRow={false}
      onPressItem={open}
    />
  )
})

type FoundMessageProps = { message: Message; searchValue: string }
