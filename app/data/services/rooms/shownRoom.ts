import { DEFAULT_TOPIC_ID, errorAlert, sleep } from "@/foundation"
import { Navigation, type RouteName } from "@/platform/navigation"
import type { Api } from "../Api"

/** The screens that belong to one room. */
export const ROOM_ROUTE_NAMES: readonly RouteName[] = [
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

/** Until the screens have gone from sight. */
const TIME_TO_LEAVE = 1500

/** Why somebody who looks at a room is taken out of it. */
export type LeavingNotice = { title: string; body: string }

export const leaveScreensOfRoom = async (roomId: string, notice?: LeavingNotice): Promise<void> => {
  const isShown = await Navigation.isCurrentRoute(ROOM_ROUTE_NAMES, ({ roomId: shown, props }) => {
    return (shown ?? (props as { roomId?: unknown } | undefined)?.roomId) === roomId
  })
  if (!isShown) return
  await Navigation.reset("General")
  await Navigation.setParams({ routeKey: "Rooms" })
  if (notice) errorAlert(notice)
  await sleep(TIME_TO_LEAVE)
}

/** Fetches what is new in the chat on the screen. */
export const syncShownRoom = async (api: Api): Promise<void> => {
  const route = await Navigation.getCurrentRoute()
  const { roomId, topicId } = (route?.params ?? {}) as { roomId?: string; topicId?: string }
  const isChat = route?.routeName === "RoomChat" || route?.routeName === "RoomChatWithoutTopic"
  if (!isChat || !roomId || api.db.getById("Room", roomId)?.isPeeked) return
  const fetches = [api.getMessages({ roomId })[1]?.(), api.syncUsers({ roomId })]
  api.switchToTopic({ id: topicId || DEFAULT_TOPIC_ID, roomId })
  await Promise.all(fetches)
}
