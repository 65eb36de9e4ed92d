import type { Api } from "../Api"

/** How the local records follow the service. */
export class SynchronisationMethods {
  onSocketConnect(this: Api): void {
    throw new Error("not built")
  }

  onSocketDisconnect(this: Api): void {
    throw new Error("not built")
  }

  /** `data` is the text of a frame. */
  receiveEvent(this: Api, _message: { data: string }): void {
    throw new Error("not built")
  }

  /** Brings the records up to date. It never fails. */
  sync(this: Api): Promise<void> {
    throw new Error("not built")
  }

  /** Gives up the messages that the service leaves unanswered. */
  updateStuckMessages(this: Api): void {
    throw new Error("not built")
  }

  /** Has push messages sent to this device. It never fails. */
  subscribeNotifications(this: Api, _token?: string): Promise<void> {
    throw new Error("not built")
  }
}
