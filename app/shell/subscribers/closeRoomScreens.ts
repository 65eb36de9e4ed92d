import type { LeftRoom } from "@/data/services"
import { errorAlert, sleep } from "@/foundation"
import { Navigation, type RouteName } from "@/platform/navigation"

/** If a screen of the room is open, returns to the list of rooms and says why. */
export const closeRoomScreens = async ({ roomId, notice }: LeftRoom): Promise<void> => {
  const isShown = await Navigation.isCurrentRoute(ROOM_ROUTE_NAMES, ({ roomId: shown, props }) => {
    return (shown ?? (props as { roomId?: unknown } | undefined)?.roomId) === roomId
  })
  if (!isShown) return
  await Navigation.reset("General")
  await Navigation.setParams({ routeKey: "Rooms" })
  if (notice) errorAlert(notice)
  await sleep(CLOSING_TIME)
}

/** In ms. How long the closing screens may still be visible. */
const CLOSING_TIME = 1500

/** The screens that show a single room. */
const ROOM_ROUTE_NAMES: readonly RouteName[] = [
  "MembersAdd",
  "RoomTopics",
  "RoomMessageReactions",
  "RoomMessageViews",
  "RoomInfo",
  "RoomTopicInfo",
  "RoomMemberList",
  "RoomAddTopic",
  "RoomChat",
  "RoomChatWithoutTopic",
  "RoomChatInactiveTopic",
  "RoomChatWithMessage",
  "RoomInactiveTopics",
  "DonorList",
  "MonetizationRoom",
  "ChangeDonationMessage",
  "SharedMedia",
  "SubscriptionOptions",
  "Product",
]
