import type { Room, User } from "@/data/protocol"
import type { Api } from "@/data/services"
import { alerts, errorAlert, failureMessage, leaveRoomAlert, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/**
 * Asks the viewer to confirm, and leaves the room. In a direct room, that blocks the other person.
 * A viewer with an active subscription is sent to the subscription's screen to cancel it first.
 */
export const leaveGroup = async ({ room, viewer, getMySubscriptions, leaveRoom }: Leaving) => {
  const { id: roomId, type } = room
  const name = room.name ?? ""
  const isSubscriber = room.subscribers.includes(viewer.id)
  const hasSubscription = isSubscriber && (await isPaying(roomId, getMySubscriptions))
  leaveRoomAlert({
    name,
    roomId,
    isChannel: type === RoomType.CHANNEL,
    isDirect: type === RoomType.DIRECT,
    hasSubscription,
    description: hasSubscription ? alerts.hasSubscriptionLeaveRoom({ roomName: name }) : undefined,
    leaveRoom: async () => {
      if (hasSubscription) return Navigation.navigate("SubscriptionOptions", { roomId })
      try {
        await leaveRoom({ id: roomId })
      } catch (failure) {
        errorAlert({ body: failureMessage(failure) })
      }
    },
  })
}

type Leaving = {
  room: Pick<Room, "id" | "type" | "name" | "subscribers">
  viewer: Pick<User, "id">
  getMySubscriptions: (query: { roomId: string }) => ReturnType<Api["getMySubscriptions"]>
  leaveRoom: (room: { id: string }) => unknown
}

/** Returns whether the viewer has a subscription that renews itself. */
const isPaying = async (
  roomId: string,
  getMySubscriptions: Leaving["getMySubscriptions"],
): Promise<boolean> => {
  try {
    const { data } = await getMySubscriptions({ roomId })
    const subscription = data?.content?.[0]
    return Boolean(subscription && !subscription.prolongationStopped)
  } catch (failure) {
    errorAlert({ body: failureMessage(failure) })
    return false
  }
}
