import { useSyncExternalStore } from "react"
import { runAfter } from "@/platform/appState"
import { EventEmitter, type Subscription } from "@/platform/events"

/** What the device knows of its connection; the service may still be out of reach. */
export const isConnected = (): boolean => globalThis.navigator?.onLine !== false

export const onConnectionChange = (listener: (connected: boolean) => void): Subscription =>
  changes.addListener("change", listener)

/** Follows `isConnected` in a view. */
export const useIsConnected = (): boolean => useSyncExternalStore(subscribe, isConnected)

/**
 * Waits a bounded time for the network, then runs one of the two handlers. Ends with that handler,
 * and fails as it does.
 */
export const timeoutNetInfo = async (
  success: () => unknown,
  failure: () => unknown,
): Promise<void> => {
  await ((await comesInTime()) ? success() : failure())
}

const LONGEST_WAIT = 10_000

const changes = new EventEmitter<{ change: [boolean] }>()
globalThis.addEventListener?.("online", () => changes.emit("change", true))
globalThis.addEventListener?.("offline", () => changes.emit("change", false))

const subscribe = (listener: () => void) => onConnectionChange(listener).remove

const comesInTime = async (): Promise<boolean> => {
  if (isConnected()) return true
  return new Promise((resolve) => {
    const finish = () => {
      subscription.remove()
      timer.cancel()
      resolve(isConnected())
    }
    const subscription = onConnectionChange(finish)
    const timer = runAfter(LONGEST_WAIT, finish)
  })
}
