import type { useApiWithState } from "@/data/hooks"
import type { Api } from "@/data/services"
import { closeRoomAlert, common, errorAlert, failureMessage, isPelno } from "@/foundation"

type AskForPrices = ReturnType<typeof useApiWithState<[{ roomId: string }], PricesRequest>>[0]
type PricesRequest = ReturnType<Api["getActiveProductPrices"]>

/**
 * Asks the owner to confirm, and closes the room for all members. Refused while a paid plan is
 * active.
 */
export const closeGroup = async (
  isOwner: boolean,
  getActiveProductPrices: AskForPrices,
  roomId: string,
  name: string,
  closeRoom: (room: { id: string }) => unknown,
  isChannel: boolean,
): Promise<void> => {
  if (!isOwner) return
  if (isPelno) {
    const [reply, failure] = await getActiveProductPrices({ roomId })
    if (failure) return errorAlert({ body: failureMessage(failure) })
    if (reply?.data?.prices?.length) return errorAlert({ body: common.closeGroupWithActivePlan() })
  }
  closeRoomAlert({ name, roomId, closeRoom, isChannel })
}
