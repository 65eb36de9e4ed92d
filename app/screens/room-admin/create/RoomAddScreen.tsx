import { useEffect } from "react"
import { EventTypes } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { InfoStep } from "./InfoStep"
import { TypeStep } from "./TypeStep"
import { useNewRoom } from "./useNewRoom"
import { useRoomCreation } from "./useRoomCreation"

/** The wizard that creates a room. Its last step is the choice of the first members. */
export const RoomAddScreen = () => {
  const { room, hasInput, change, canBeOffice } = useNewRoom()
  const createRoom = useRoomCreation(room, change)
  useEffect(() => {
    Analytics.logEvent(EventTypes.ROOM_CREATION_BEGIN)
  }, [])
  const props = { room, hasInput, change, createRoom }
  return room.step === "info" ? (
    <InfoStep {...props} />
  ) : (
    <TypeStep {...props} canBeOffice={canBeOffice} />
  )
}
