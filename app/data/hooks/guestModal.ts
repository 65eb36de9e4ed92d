import { useSyncExternalStore } from "react"
import { EventEmitter } from "@/platform/events"

type State = {
  isVisible: boolean
  /** Opens the dialog again. */
  timer?: ReturnType<typeof setTimeout>
}

/** The dialog that asks a guest to register. */
export const guestModal = {
  getState: (): State => state,
  show: (): void => change({ isVisible: true }),
  /** Closes the dialog and opens it again later. */
  hideForNow: (): void =>
    change({ isVisible: false, timer: setTimeout(guestModal.show, BEFORE_NEXT) }),
  /** Closes the dialog, also for guests who have closed it before and would see it again. */
  stop: (): void => change({ isVisible: false }),
}

export const useGuestModal = (): State => useSyncExternalStore(follow, guestModal.getState)

/** In ms. */
const BEFORE_NEXT = 120_000

let state: State = { isVisible: false }

const changes = new EventEmitter<{ change: [] }>()

const change = (next: State): void => {
  clearTimeout(state.timer)
  state = next
  changes.emit("change")
}

const follow = (listener: () => void) => changes.addListener("change", listener).remove
