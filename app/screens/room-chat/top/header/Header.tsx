import { Keyboard } from "react-native"
import { useGuestHandler } from "@/data/hooks"
import { RoomType, SERVICE_TOPIC_IDS } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Header as Bar, HeaderBackType, type StyleBlocks } from "@/ui"
import type { TopBarProps } from "../types"
import { Additional } from "./Additional"
import { BAR } from "./bar"
import { couldAddUsers, describeTopic } from "./describeHeader"
import { Title } from "./Title"
import { useRoomActions } from "./useRoomActions"

/** Which room the chat shows, and what can be done with it. */
export const Header = (props: HeaderProps) => {
  const { room, topicId, topicName, isPeeked, isCreatorOrAdmin } = props
  const { isActionsAvailable, isSearching, toggleRoomsVisibility } = props
  const { guestHandler } = useGuestHandler()
  const actions = useRoomActions(props)
  const roomId = room.id
  const addMembers = () => {
    Keyboard.dismiss()
    Navigation.navigate("MembersAdd", {
      path: "RoomChat",
      props: { roomId, topicId: SERVICE_TOPIC_IDS.includes(topicId) ? undefined : topicId },
    })
  }
  return (
    <Bar
      backType={isSearching ? HeaderBackType.SEARCH : HeaderBackType.ARROW}
      onBack={guestHandler(goBack, true)}
      centerComponent={
        <Title
          roomId={roomId}
          roomName={isActionsAvailable ? (room.name ?? "") : ""}
          image={isActionsAvailable ? room.image : undefined}
          roomMembersCount={room.membersCount}
          topic={describeTopic({ id: topicId, name: topicName }, isSearching)}
          isTopicUnfollowed={!isActionsAvailable}
          isOfficial={room.isOfficial}
          isSupportGroup={room.type === RoomType.SUPPORT}
          isNotificationChannel={room.type === RoomType.NOTIFICATION_CHANNEL}
          toggleRoomsVisibility={toggleRoomsVisibility}
        />
      }
      rightComponent={
        isActionsAvailable && (
          <Additional
            {...{ roomId, topicId, addMembers, ...actions }}
            couldAddUsers={couldAddUsers(room, { isPeeked, isCreatorOrAdmin })}
            isCommentsAvailable={props.isCommentsAvailable}
            openPaymentDonate={props.openPaymentDonate}
          />
        )
      }
      containerStyle={blocks.bar}
      centerContainerStyle={blocks.center}
    />
  )
}

export type HeaderProps = Pick<
  TopBarProps,
  | "room"
  | "viewer"
  | "isChannel"
  | "isPeeked"
  | "isSearching"
  | "isLeavingRoom"
  | "isCreatorOrAdmin"
  | "isCommentsAvailable"
  | "openPaymentDonate"
> & {
  topicId: string
  /** Absent where the topic stands for the whole room. */
  topicName?: string
  /** The viewer follows the topic, and it is not deleted. */
  isActionsAvailable: boolean
  toggleRoomsVisibility: () => void
}

/** To the rooms, unless the chat was opened from somewhere else that it leads back to. */
const goBack = async () => {
  const route = await Navigation.getCurrentRoute()
  if (route?.params?.routeKey) await Navigation.pop()
  else await Navigation.navigate("General", { routeKey: "Rooms" })
}

const blocks = {
  bar: BAR,
  center: { paddingHorizontal: 10 },
} satisfies StyleBlocks
