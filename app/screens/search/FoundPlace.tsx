/*
 * Turns a found room, topic or user into a ResultRow and decides what a press opens: the chat for
 * rooms and topics, the profile for people. The searched text is passed on so that the row can
 * highlight it.
 */
import { memo } from "react"
import { useGetRoom } from "@/data/hooks"
import type { Room, Topic, User } from "@/data/protocol"
import { getTopicDisplayName, getVerificationStatus } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { ResultRow } from "./ResultRow"

// The rows show the records as they are when the row appears, so changes don't move the results.

export const FoundGroup = memo(({ room, searchValue }: { room: Room; searchValue: string }) => (
  <ResultRow
    name={room.name}
    image={room.image}
    text={room.name ?? ""}
    searchValue={searchValue}
    onPress={() => Navigation.navigate("RoomChat", { roomId: room.id })}
  />
))

/**
 * A topic brings no picture of its own here, so its room is looked up for that and for the text,
 * as in "Gambit club #gambits".
 */
export const FoundTopic = memo(({ topic, searchValue }: { topic: Topic; searchValue: string }) => {
  const { id: topicId, roomId, name } = topic
  const room = useGetRoom({ id: roomId }, false).data
  return (
    <ResultRow
      name={room?.name}
      image={room?.image}
      text={`${room?.name ?? ""} #${getTopicDisplayName(name)}`}
      searchValue={searchValue}
      onPress={() => Navigation.navigate("RoomChat", { roomId, topicId })}
    />
  )
})

/**
 * An empty visibleAs also falls back to the name, because || skips empty strings.
 */
export const FoundContact = memo(({ user, searchValue }: { user: User; searchValue: string }) => (
  <ResultRow
    name={user.name}
    image={user.avatar}
    rounded={12}
    isVerified={getVerificationStatus(user)}
    text={user.visibleAs || user.name || ""}
    searchValue={searchValue}
    onPress={() => Navigation.navigate("MemberProfile", { id: user.id })}
  />
))
