import { useEffect } from "react"
import { EventEmitter } from "@/platform/events"
import { onScreenOpening } from "@/platform/navigation"
import { cancelAlerts } from "./alerts"

/**
 * Closes the alerts and dialogs that aren't part of a screen. Call this when a session ends, because
 * what its user was asked must not be answered for the next account.
 */
export const closeDialogs = (): void => {
  cancelAlerts()
  closings.emit("close")
}

/**
 * For dialogs that aren't part of a screen: `dismiss` is called when the session ends, and when another
 * screen opens, for instance with a notification, because the dialog would cover it.
 */
export const useDismissal = (dismiss: () => void): void => {
  useEffect(() => {
    const closing = closings.addListener("close", dismiss)
    const endOpenings = onScreenOpening(dismiss)
    return () => {
      closing.remove()
      endOpenings()
    }
  })
}

const closings = new EventEmitter<{ close: [] }>()
