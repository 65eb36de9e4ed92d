/*
 * Draws the component again when the app's state changes, by subscribing to the platform.
 */
import { useSyncExternalStore } from "react"
import { type AppState, getAppState, onAppStateChange } from "@/platform/appState"

export const useAppState = (): AppState => useSyncExternalStore(follow, getAppState)

/**
 * Defined outside the hook, because React subscribes again whenever this function is a new one.
 */
const follow = (listener: () => void) => onAppStateChange(listener).remove
