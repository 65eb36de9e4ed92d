import { useEffect } from "react"
import type { User } from "@/data/protocol"
import type { Api } from "@/data/services"
import { failureAlert, whenIdle } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { readAllHook, readHook } from "./readHook"
import { useApi, useApiWithState } from "./useApi"
import { type DataHookResult, type DataOf, type ShouldUpdate, useData } from "./useData"

/** With `false`, returns a copy that doesn't update. Use it for fields that rarely change. */
export const useGetViewer = <Update extends ShouldUpdate<User> | undefined = undefined>(
  shouldUpdate?: Update,
): DataHookResult<DataOf<User, Update>> => useData(readViewer, { shouldUpdate })

const readViewer = (api: Api) => [api.getCurrentUser()] as const

export const useGetUser = readHook("getUser")

/** Without ids, all stored users are returned. */
export const useGetUsers = readHook("getUsers")

/** Finds stored users by their names. */
export const useSearchUsers = readHook("searchUsers")

export const useGetBlockedUsers = readAllHook("getBlockedUsers")

/** Synchronises the members of a room. */
export const useSyncUsers = ({ roomId }: { roomId?: string | null }): void => {
  const syncUsers = useApi("syncUsers")
  useEffect(() => {
    if (roomId)
      whenIdle(() => syncUsers({ roomId }).catch(ignoreUnreachable("fetch the members of a room")))
  }, [roomId, syncUsers])
}

export const useMuteUser = () => useApi("toggleUserNotificationsPreferences")

/** Follows the user, or stops it. The viewer learns if that fails. */
export const useToggleFollowing = ({ id: userId, isFavorite }: User) => {
  const followUser = useApi("followUser")
  const unFollowUser = useApi("unFollowUser")
  const [save, isSaving] = useApiWithState(isFavorite ? unFollowUser : followUser)
  const toggle = async () => {
    const [, failure] = await save({ userId })
    if (failure) failureAlert(failure)
  }
  return [toggle, isSaving] as const
}
