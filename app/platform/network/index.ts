import { useEffect, useRef, useSyncExternalStore } from "react"
import { EventEmitter, type Subscription } from "@/platform/events"

/** Whether the device has a network connection. The service may still be unreachable. */
export const isConnected = (): boolean => globalThis.navigator?.onLine !== false

export const onConnectionChange = (listener: (connected: boolean) => void): Subscription =>
  changes.addListener("change", listener)

/** Renders the component again when `isConnected` changes. */
export const useIsConnected = (): boolean => useSyncExternalStore(subscribe, isConnected)

/** Calls `retry` when the network returns, as long as `hasFailed` is true. */
export const useRetry = (hasFailed: boolean, retry: () => void): void => {
  const latest = useRef(retry)
  latest.current = retry
  useEffect(() => {
    if (!hasFailed) return
    return onConnectionChange((connected) => connected && latest.current()).remove
  }, [hasFailed])
}

const changes = new EventEmitter<{ change: [boolean] }>()
globalThis.addEventListener?.("online", () => changes.emit("change", true))
globalThis.addEventListener?.("offline", () => changes.emit("change", false))

const subscribe = (listener: () => void) => onConnectionChange(listener).remove
