import type { Operation } from "@/data/hooks"
import type { Room, User } from "@/data/protocol"
import { alerts, errorAlert, leaveRoomAlert, PaymentRule, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/**
 * Returns a function that asks for confirmation and then leaves the room. If the viewer has a
 * running subscription, it leads to the screen where they can cancel it instead. Outside the room,
 * they would be charged for nothing, so they can't leave while this is unknown.
 */
export const prepareLeaving = async (leaving: Leaving): Promise<() => void> => {
  const { room, viewer, getMySubscriptions, leaveRoom, onLeaving } = leaving
  const { id: roomId, type, name } = room
  const roomName = name ?? ""
  let hasSubscription = false
  try {
    if (mayHaveSubscription(room, viewer.id)) {
      const subscription = (await getMySubscriptions({ roomId })).data?.content?.[0]
      hasSubscription = Boolean(subscription && !subscription.prolongationStopped)
    }
  } catch {
    return () => errorAlert({ body: alerts.unknownSubscriptionLeaveRoom({ roomName }) })
  }
  return () =>
    leaveRoomAlert({
      name: roomName,
      roomId,
      isChannel: type === RoomType.CHANNEL,
      isDirect: type === RoomType.DIRECT,
      hasSubscription,
      description: hasSubscription ? alerts.hasSubscriptionLeaveRoom({ roomName }) : undefined,
      leaveRoom: () => {
        if (hasSubscription) return Navigation.navigate("SubscriptionOptions", { roomId })
        onLeaving()
        return leaveRoom({ id: roomId })
      },
    })
}

/** `subscribers` lacks those whose payment is late or still being processed. */
const mayHaveSubscription = ({ paymentRule, subscribers }: Room, viewerId: string): boolean =>
  paymentRule === PaymentRule.SUBSCRIPTION || subscribers.includes(viewerId)

type Leaving = {
  room: Room
  viewer: Pick<User, "id">
  getMySubscriptions: Operation<"getMySubscriptions">
  leaveRoom: Operation<"leaveRoom">
  onLeaving: () => void
}
