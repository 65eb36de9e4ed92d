import type { LeftRoom } from "@/data/services"
import { errorAlert, sleep } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { isRoomRoute } from "../router"

/**
 * If the user is in the room, returns to the list of rooms and says why. What the user is writing
 * there stays open, so that they can copy it.
 */
export const closeRoomScreens = async ({ roomId, notice }: LeftRoom): Promise<void> => {
  // A screen without a room, for instance a member's profile, belongs to the room below it.
  const { params } =
    (await Navigation.getRoutes()).findLast(({ routeName }) => isRoomRoute(routeName)) ?? {}
  const shown = params?.roomId ?? (params?.props as { roomId?: unknown } | undefined)?.roomId
  if (shown !== roomId) return
  await Navigation.popToTop({ routeKey: "Rooms" })
  if (notice) errorAlert(notice)
  await sleep(CLOSING_TIME)
}

/** In ms. How long the closing screens may still be visible. */
const CLOSING_TIME = 1500
