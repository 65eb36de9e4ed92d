import type { LeftRoom } from "@/data/services"
import { errorAlert, sleep } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { discardWork } from "@/platform/updates"
import { isRoomRoute } from "../router"

/**
 * If the user is in the room, returns to the list of rooms and says why. What the user is writing
 * there stays open, so that they can copy it.
 */
export const closeRoomScreens = async ({ roomId, notice }: LeftRoom): Promise<void> => {
  // A screen without a room, for instance a member's profile, belongs to the room below it.
  const routes = await Navigation.getRoutes()
  const { params } = routes.findLast(({ routeName }) => isRoomRoute(routeName)) ?? {}
  const shown = params?.roomId ?? (params?.props as { roomId?: unknown } | undefined)?.roomId
  if (shown !== roomId) return
  // The chat stores drafts. Only the sheet of a payment could keep it or the subscription's screen
  // open, and the user can't pay there any more.
  for (const { routeName, params, key } of routes) {
    const hasSheet = routeName.startsWith("RoomChat") || routeName === "SubscriptionOptions"
    if (hasSheet && params?.roomId === roomId) discardWork(key)
  }
  await Navigation.popToTop({ routeKey: "Rooms" })
  if (notice) errorAlert(notice)
  await sleep(CLOSING_TIME)
}

/** In ms. How long the closing screens may still be visible. */
const CLOSING_TIME = 1500
