import { useCallback } from "react"
import { ignoreUnreachable } from "@/platform/analytics"
import { useFocusEffect } from "@/platform/navigation"
import { readAllHook, readHook } from "./readHook"
import { useApi } from "./useApi"

export const useGetRoom = readHook("getRoom")

/** The rooms with the latest activity come first. */
export const useGetRooms = readHook("getRooms")

export const useGetOwnRooms = readAllHook("getOwnRooms")

/** Synchronises the room each time the screen gets the focus. */
export const useSyncRoom = ({ id }: { id?: string | null }): void => {
  const syncRoom = useApi("syncRoom")
  useFocusEffect(
    useCallback(() => {
      if (id) syncRoom({ id }).catch(ignoreUnreachable("fetch a room"))
      return undefined
    }, [id, syncRoom]),
  )
}

export const useMuteRoom = () => useApi("toggleRoomNotificationsPreferences")
/** No screen uses this. */
export const useBanRoomMember = () => useApi("banMember")
/** No screen uses this. */
export const useUnbanRoomMember = () => useApi("unbanMember")
export const useRestrictTopicsCreation = () => useApi("toggleTopicsCreationRestriction")
export const useTogglePublicity = () => useApi("toggleRoomPublicity")
export const useToggleComments = () => useApi("toggleComment")
