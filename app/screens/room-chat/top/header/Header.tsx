/*
 * Builds the chat's bar from the chat context, with a back button, the room's title and a menu. In
 * `inactiveMode` the bar is reduced: the room's name and picture are withheld, the title shows the
 * topic alone and the menu is gone. The menu receives the actions of `useRoomActions` together
 * with the handlers created or passed in here. A press on the back button goes through the guest
 * handler, which is given `goBack`.
 */
import { useGuestHandler } from "@/data/hooks"
import { canInvite } from "@/data/permissions"
import { RoomType, SERVICE_TOPIC_IDS } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { Header as Bar, type StyleBlocks } from "@/ui"
import { useChat } from "../../ChatProvider"
import type { TopBarProps } from "../types"
import { Additional } from "./Additional"
import { BAR } from "./bar"
import { describeTopic } from "./describeHeader"
import { Title } from "./Title"
import { useRoomActions } from "./useRoomActions"

/** The header of a chat, with the name of the room and its menu. */
export const Header = ({
  isLeavingRoom,
  openPaymentDonate,
  toggleRoomsVisibility,
}: HeaderProps) => {
  const chat = useChat()
  const { room, topic, isSearching } = chat
  const isActionsAvailable = !chat.inactiveMode
  const { guestHandler } = useGuestHandler()
  const actions = useRoomActions(isLeavingRoom)
  const roomId = room.id
  const topicId = topic.id
  // Hides the keyboard before the other screen opens. A topic listed in `SERVICE_TOPIC_IDS` is not
  // passed on, so the screen then gets the room alone.
  const addMembers = () => {
    dismissKeyboard()
    Navigation.navigate("MembersAdd", {
      path: "RoomChat",
      props: { roomId, topicId: SERVICE_TOPIC_IDS.includes(topicId) ? undefined : topicId },
    })
  }
  return (
    <Bar
      backType={isSearching ? "SEARCH" : "ARROW"}
      onBack={guestHandler(goBack, true)}
      centerComponent={
        <Title
          roomId={roomId}
          roomName={isActionsAvailable ? (room.name ?? "") : ""}
          image={isActionsAvailable ? room.image : undefined}
          roomMembersCount={room.membersCount}
          topic={describeTopic(topic, isSearching)}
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
            {...actions}
            roomId={roomId}
            topicId={topicId}
            addMembers={canInvite(chat) ? addMembers : undefined}
            isCommentsAvailable={room.commentsOn}
            openPaymentDonate={openPaymentDonate}
          />
        )
      }
      containerStyle={blocks.bar}
      centerContainerStyle={blocks.center}
    />
  )
}

type HeaderProps = Pick<TopBarProps, "isLeavingRoom" | "openPaymentDonate"> & {
  toggleRoomsVisibility: () => void
}

/**
 * Goes back to the list of rooms, or to the screen that opened the chat if it has set `routeKey`.
 */
const goBack = async () => {
  // The route is read at the press, not while rendering. A route without `params` counts as one
  // without `routeKey`.
  const route = await Navigation.getCurrentRoute()
  if (route?.params?.routeKey) await Navigation.pop()
  else await Navigation.navigate("General", { routeKey: "Rooms" })
}

/**
 * Both entries hold plain sizes without `$` colors, and they go to the bar without passing through
 * `useStyles`.
 */
const blocks = {
  bar: BAR,
  center: { paddingHorizontal: 10 },
} satisfies StyleBlocks
