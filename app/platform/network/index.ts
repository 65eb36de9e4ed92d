import { useSyncExternalStore } from "react"
import { EventEmitter, type Subscription } from "@/platform/events"

/** What the device knows of its connection; the service may still be out of reach. */
export const isConnected = (): boolean => globalThis.navigator?.onLine !== false

export const onConnectionChange = (listener: (connected: boolean) => void): Subscription =>
  changes.addListener("change", listener)

/** Follows `isConnected` in a view. */
export const useIsConnected = (): boolean => useSyncExternalStore(subscribe, isConnected)

const changes = new EventEmitter<{ change: [boolean] }>()
globalThis.addEventListener?.("online", () => changes.emit("change", true))
globalThis.addEventListener?.("offline", () => changes.emit("change", false))

const subscribe = (listener: () => void) => onConnectionChange(listener).remove
