import { EventEmitter, type Subscription } from "@/platform/events"
import { runOverdue } from "./runAfter"

/** "active" while the page is visible, and always in workers, which have no page. */
export type AppState = "active" | "background"

export const getAppState = (): AppState =>
  globalThis.document?.visibilityState === "hidden" ? "background" : "active"

export const onAppStateChange = (listener: (state: AppState) => void): Subscription =>
  changes.addListener("change", listener)

const changes = new EventEmitter<{ change: [AppState] }>()
let lastState = getAppState()

/** Runs overdue timers before the listeners, so that these find everything up to date. */
const onPageEvent = () => {
  runOverdue()
  const state = getAppState()
  if (state === lastState) return
  lastState = state
  changes.emit("change", state)
}

/** Whether the user had left the page, and the browser has brought it back as it was. */
export const hasReturned = (): boolean => isReturned

let isReturned = false
globalThis.addEventListener?.("pageshow", (event) => {
  isReturned ||= event.persisted
})

globalThis.document?.addEventListener("visibilitychange", onPageEvent)
globalThis.document?.addEventListener("resume", onPageEvent)
globalThis.addEventListener?.("pageshow", onPageEvent)
