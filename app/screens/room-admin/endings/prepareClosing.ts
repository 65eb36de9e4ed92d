import type { Operation } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { closeRoomAlert, common, errorAlert, failureAlert, isPelno, RoomType } from "@/foundation"

/**
 * Returns a function that asks for confirmation and then closes the room for everybody. While users
 * can subscribe to the room, it only tells the viewer to cancel the plans first.
 */
export const prepareClosing = async (closing: Closing): Promise<() => void> => {
  const { room, getActiveProductPrices, closeRoom } = closing
  const { id: roomId, name, type } = room
  try {
    const reply = isPelno ? await getActiveProductPrices({ roomId }) : undefined
    if (reply?.data?.prices?.length) {
      return () => errorAlert({ body: common.closeGroupWithActivePlan() })
    }
  } catch (failure) {
    return () => failureAlert(failure)
  }
  const isChannel = type === RoomType.CHANNEL
  return () => closeRoomAlert({ name: name ?? "", roomId, closeRoom, isChannel })
}

type Closing = {
  room: Room
  getActiveProductPrices: Operation<"getActiveProductPrices">
  closeRoom: Operation<"closeRoom">
}
