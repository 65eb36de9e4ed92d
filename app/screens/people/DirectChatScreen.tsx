import { useEffect, useRef } from "react"
import { useApi, useGetViewer, useGuestHandler, useRouteParameters } from "@/data/hooks"
import { failureAlert, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Screen } from "@/ui"

/** Opens the direct chat with a user, and creates it if it doesn't exist yet. */
export const DirectChatScreen = () => {
  const { id, disableBackToRooms } = useRouteParameters("DirectChat")
  const { isGuestViewer, logOut } = useGuestHandler()
  const viewerId = useGetViewer(false).data?.id
  const getUser = useApi("getUser")
  const createRoom = useApi("createRoom")

  const open = async () => {
    if (isGuestViewer) return logOut()
    if (id === viewerId) return Navigation.replace("MemberProfile", { id })
    /** The user may have gone back or opened another screen meanwhile. */
    const isShown = () => Navigation.isCurrentRoute(["DirectChat"], (shown) => shown.id === id)
    try {
      const [stored, fetch] = getUser({ id })
      const user = stored ?? (await fetch?.())?.data
      const { data: room } = await createRoom({
        type: RoomType.DIRECT,
        contacts: [id],
        name: stored?.visibleAs ?? user?.name,
        image: user?.avatar ?? "",
      })
      if (await isShown()) Navigation.replace("RoomChat", { roomId: room.id, disableBackToRooms })
    } catch (failure) {
      if (!(await isShown())) return
      failureAlert(failure)
      Navigation.back()
    }
  }
  const openedId = useRef<string>(undefined)
  useEffect(() => {
    if (openedId.current === id) return
    openedId.current = id
    open()
  })
  return <Screen loading testID="direct_screen" />
}
