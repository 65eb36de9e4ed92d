import { useCallback, useEffect, useMemo, useRef } from "react"
import { UserType } from "@/foundation"
import { modalSlice, useModalState } from "./guestModal"
import { useApi } from "./useApi"
import { useGetViewer } from "./users"

/** Asks guests to register when they try to use a function that requires an account. */
export const useGuestHandler = () => {
  const modal = useModalState()
  const isGuestViewer = useGetViewer(false).data?.type === UserType.GUEST
  const remembered = useRef<() => unknown>(undefined)

  useEffect(() => {
    // There is only a timer if the guest has closed the dialog. Without one, the guest is
    // registering.
    if (modal.modalVisible || modal.timerId === undefined) return
    remembered.current?.()
    remembered.current = undefined
  }, [modal])

  /**
   * Wraps an action so that guests see the dialog instead. With `isReplayed`, the action runs after
   * they have closed the dialog.
   */
  const guestHandler = useCallback(
    <Values extends unknown[]>(action: (...values: Values) => unknown, isReplayed = false) =>
      (...values: Values): unknown => {
        if (!isGuestViewer) return action(...values)
        if (isReplayed) remembered.current = () => action(...values)
        modalSlice.show()
      },
    [isGuestViewer],
  )

  const destroySession = useApi("destroySession")
  const cleanupMediaFolders = useApi("cleanupMediaFolders")
  /** Ends the session without deleting its records. The sign-in opens. */
  const logOut = useCallback(async () => {
    modalSlice.stopTimer()
    await destroySession(false)
    await cleanupMediaFolders()
  }, [destroySession, cleanupMediaFolders])

  return useMemo(
    () => ({ guestHandler, isGuestViewer, logOut }),
    [guestHandler, isGuestViewer, logOut],
  )
}
