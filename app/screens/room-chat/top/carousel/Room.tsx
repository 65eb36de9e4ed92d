import { memo } from "react"
import { View } from "react-native"
import {
  hasNewDetails,
  useGetDraftMessage,
  useGetRoom,
  useGetUnreadMessagesCounter,
} from "@/data/hooks"
import { RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon, RoomsList, type StyleBlocks } from "@/ui"

/** A room in the carousel. Opens the topic of its draft, or the topic of its last message. */
export const Room = memo(({ roomId, activeRoomId, hideList }: RoomProps) => {
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  const draft = useGetDraftMessage({ roomId })
  const { data: unreadCounter } = useGetUnreadMessagesCounter({ roomId })
  if (!room) return null
  const open = () => {
    hideList()
    if (roomId === activeRoomId) return
    const { topicId } = draft ?? room.lastMessage ?? {}
    Navigation.replace("RoomChat", { roomId, topicId: topicId ?? undefined })
  }
  return (
    <View style={blocks.place}>
      <RoomsList.HorizontalListItem
        id={roomId}
        visibleAs={room.name}
        image={room.image}
        muted={room.muted}
        unreadCounter={unreadCounter}
        icon={ICONS[room.type]}
        onPressItem={open}
      />
    </View>
  )
})

type RoomProps = {
  roomId: string
  /** Id of the room that the chat shows. */
  activeRoomId: string
  hideList: () => void
}

const ICONS: Partial<Record<RoomType, React.ReactNode>> = {
  [RoomType.CHANNEL]: <Icon name="megaphone-filled" size={16} color="#fff" testID="channel_icon" />,
  [RoomType.DIRECT]: <Icon name="person-circle" size={22} color="#fff" testID="direct_icon" />,
}

const blocks = {
  // Leaves space for the badges, which stand out from the corners.
  place: { padding: 6, paddingRight: 10 },
} satisfies StyleBlocks
