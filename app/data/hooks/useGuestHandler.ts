import { useCallback, useEffect, useMemo, useRef } from "react"
import { UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { show, stopTimer, useAppDispatch, useAppSelector } from "./guestModal"
import { useApi } from "./useApi"
import { useGetViewer } from "./users"

/** Keeps guests from what only people with an account can do, and asks them to register. */
export const useGuestHandler = () => {
  const dispatch = useAppDispatch()
  const modal = useAppSelector((state) => state.modal)
  const isGuestViewer = useGetViewer(false).data?.type === UserType.GUEST
  const remembered = useRef<() => unknown>(undefined)

  useEffect(() => {
    // Only who closes the dialog leaves a timer that shows it again; who registers goes away.
    if (modal.modalVisible || modal.timerId === undefined) return
    remembered.current?.()
    remembered.current = undefined
  }, [modal])

  /** With `isReplayed`, a guest's action runs once the guest has closed the dialog. */
  const guestHandler = useCallback(
    <Values extends unknown[]>(action: (...values: Values) => unknown, isReplayed = false) =>
      (...values: Values): unknown => {
        if (!isGuestViewer) return action(...values)
        if (isReplayed) remembered.current = () => action(...values)
        dispatch(show())
      },
    [isGuestViewer, dispatch],
  )

  const destroySession = useApi("destroySession")
  const cleanupMediaFolders = useApi("cleanupMediaFolders")
  /** Keeps what is stored. */
  const logOut = useCallback(async () => {
    dispatch(stopTimer())
    await destroySession(false)
    await cleanupMediaFolders()
    await Navigation.reset("Auth")
  }, [dispatch, destroySession, cleanupMediaFolders])

  return useMemo(
    () => ({ guestHandler, isGuestViewer, logOut }),
    [guestHandler, isGuestViewer, logOut],
  )
}
