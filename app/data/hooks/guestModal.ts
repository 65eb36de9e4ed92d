import { useSyncExternalStore } from "react"
import { EventEmitter } from "@/platform/events"

type ModalState = {
  modalVisible: boolean
  /** The timer that opens the dialog again. */
  timerId?: ReturnType<typeof setTimeout>
}

/** The dialog that asks a guest to register. */
export const modalSlice = {
  getState: (): ModalState => state,
  show: (): void => change({ modalVisible: true }),
  /** Closes the dialog and opens it again later. */
  hideWithNextFireTimeout: (): void =>
    change({ modalVisible: false, timerId: setTimeout(modalSlice.show, PAUSE) }),
  /** Closes the dialog and doesn't open it again. */
  stopTimer: (): void => change({ modalVisible: false }),
}

export const useModalState = (): ModalState => useSyncExternalStore(follow, modalSlice.getState)

/** In ms. */
const PAUSE = 120_000

let state: ModalState = { modalVisible: false }

const changes = new EventEmitter<{ change: [] }>()

const change = (next: ModalState): void => {
  clearTimeout(state.timerId)
  state = next
  changes.emit("change")
}

const follow = (listener: () => void) => changes.addListener("change", listener).remove
