import { useCallback, useRef } from "react"
import { useFocusEffect, useGuestHandler } from "@/data/hooks"
import { Api } from "@/data/services"
import { errorAlert, errors } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { messages } from "./messages"

/** There is no such room any more: the viewer goes back to the others, and is told why. */
export const ClosedRoom = () => {
  const { isGuestViewer, logOut } = useGuestHandler()
  const hasLeft = useRef(false)
  useFocusEffect(
    useCallback(() => {
      if (hasLeft.current) return
      hasLeft.current = true
      if (isGuestViewer) logOut()
      else goToRooms()
    }, [isGuestViewer, logOut]),
  )
  return null
}

const goToRooms = async () => {
  // Without the service, nobody knows whether the room was closed.
  const isServiceThere = Api.getInstance().socket?.connected
  await Navigation.navigate("General", { routeKey: "Rooms" })
  errorAlert({ body: isServiceThere ? messages.closedRoom() : errors.somethingWentWrong() })
}
