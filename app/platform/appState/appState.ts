import { EventEmitter, type Subscription } from "@/platform/events"
import { runOverdue } from "./runAfter"

/** "active" while the page can be seen; also where there is no page. */
export type AppState = "active" | "background"

export const getAppState = (): AppState =>
  globalThis.document?.visibilityState === "hidden" ? "background" : "active"

export const onAppStateChange = (listener: (state: AppState) => void): Subscription =>
  changes.addListener("change", listener)

const changes = new EventEmitter<{ change: [AppState] }>()
let known = getAppState()

/** What fell due during a page's sleep happens before anybody hears that it woke. */
const onPageEvent = () => {
  runOverdue()
  const state = getAppState()
  if (state === known) return
  known = state
  changes.emit("change", state)
}

globalThis.document?.addEventListener("visibilitychange", onPageEvent)
globalThis.document?.addEventListener("resume", onPageEvent)
globalThis.addEventListener?.("pageshow", onPageEvent)
