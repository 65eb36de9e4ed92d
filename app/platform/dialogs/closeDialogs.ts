import { useEffect } from "react"
import { EventEmitter } from "@/platform/events"
import { cancelAlerts } from "./alerts"

/**
 * Closes the alerts and dialogs that aren't part of a screen. Call this when a session ends, because
 * what its user was asked must not be answered for the next account.
 */
export const closeDialogs = (): void => {
  cancelAlerts()
  closings.emit("close")
}

/** For dialogs that aren't part of a screen: `dismiss` is called when the session ends. */
export const useDismissalWithSession = (dismiss: () => void): void => {
  useEffect(() => closings.addListener("close", dismiss).remove)
}

const closings = new EventEmitter<{ close: [] }>()
