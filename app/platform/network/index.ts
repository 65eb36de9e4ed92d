import { useSyncExternalStore } from "react"
import { EventEmitter, type Subscription } from "@/platform/events"

/** Whether the device has a network connection. The service may still be unreachable. */
export const isConnected = (): boolean => globalThis.navigator?.onLine !== false

export const onConnectionChange = (listener: (connected: boolean) => void): Subscription =>
  changes.addListener("change", listener)

/** Renders the component again when `isConnected` changes. */
export const useIsConnected = (): boolean => useSyncExternalStore(subscribe, isConnected)

const changes = new EventEmitter<{ change: [boolean] }>()
globalThis.addEventListener?.("online", () => changes.emit("change", true))
globalThis.addEventListener?.("offline", () => changes.emit("change", false))

const subscribe = (listener: () => void) => onConnectionChange(listener).remove
