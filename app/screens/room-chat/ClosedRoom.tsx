import { useCallback, useRef } from "react"
import { useGuestHandler } from "@/data/hooks"
import { Api } from "@/data/services"
import { errorAlert, errors } from "@/foundation"
import { Navigation, useFocusEffect } from "@/platform/navigation"
import { texts } from "./texts"

/** Shown when the room no longer exists. Returns to the list of rooms and says why. */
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
  // Without a connection, we can't tell whether the room was closed.
  const isServiceThere = Api.getInstance().socket?.connected
  await Navigation.navigate("General", { routeKey: "Rooms" })
  errorAlert({ body: isServiceThere ? texts.closedRoom() : errors.somethingWentWrong() })
}
